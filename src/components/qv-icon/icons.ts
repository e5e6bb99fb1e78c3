import { shallowRef } from 'vue'

const icons = shallowRef<ReadonlyMap<string, string>>()
let loading = false

/** The icons that server data can name. They are loaded when the first one is rendered. */
export function useMenuIcons() {
  if (!loading) {
    loading = true
    import('virtual:menu-icons').then(
      (set) => {
        icons.value = set.default
      },
      () => {
        loading = false
      },
    )
  }
  return icons
}
