import { reactive } from 'vue'
import type { TabBarStyle } from './registry'

/** The tab bar's current state. The theme changes its style, and the store sets its badges. */
export const tabBar: TabBarStyle & { badges: Record<number, string> } = reactive({
  color: '',
  selectedColor: '',
  borderStyle: 'black',
  backgroundColor: '',
  list: [],
  badges: {},
})

export function setTabBadge(index: number, text: string) {
  if (text) tabBar.badges[index] = text
  else delete tabBar.badges[index]
}

export function setTabStyle(style: { selectedColor?: string; borderStyle?: 'black' | 'white' }) {
  Object.assign(tabBar, style)
}

export function setTabIcon(index: number, selectedIconPath: string) {
  const item = tabBar.list[index]
  if (item) item.selectedIconPath = selectedIconPath
}
