// uno.config.ts imports this file at build time, so it must not import anything from the app.

export interface Theme {
  /** The suffix of the colour classes, as in `bg-green` and `text-green`. */
  readonly name: string
  readonly color: string
  readonly title: string
  /** The tab bar's selected icons, in tab order. */
  readonly tabList: readonly string[]
}

const tabs = ['home', 'cate', 'discover', 'notify', 'my']

function theme(name: string, color: string, title: string): Theme {
  return { name, color, title, tabList: tabs.map((tab) => `static/tab/${name}/${tab}.png`) }
}

/** The first theme is the default until the site or the member chooses another. */
export const themeList: readonly Theme[] = [
  { ...theme('rose', '#fa436a', '玫瑰粉'), tabList: tabs.map((tab) => `static/tab-${tab}-qv.png`) },
  theme('green', '#0a855b', '松石绿'),
  theme('red', '#d0282e', '中国红'),
  theme('orange', '#cf520a', '暖阳橙'),
  theme('blue', '#2a6be0', '海湖蓝'),
  theme('purple', '#7c50cf', '丁香紫'),
]
