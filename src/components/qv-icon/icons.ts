import { shallowRef } from 'vue'

const icons = shallowRef<ReadonlyMap<string, string>>()
let loading = false

/** The icons that data names; loaded when the first of them is drawn. */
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
