import { type InjectionKey, provide, type Ref, ref } from 'vue'
import { onShow } from '@/kit'
import { type Area, sameArea, storeArea, storedArea, wholeCountry } from './areas'

export interface AreaChoice {
  /** The area that the page shows and requests. */
  area: Ref<Area>
  /** The user's own choice. It differs from `area` while a link names the place. */
  chosen: Ref<Area>
  open: Ref<boolean>
  choose: (area: Area) => void
}
export const AREA_CHOICE: InjectionKey<AreaChoice> = Symbol('area choice')

/** An area that `<AreaModal />` can change. Each choice is passed to `store`. */
export function useAreaChoice(first: Area, store: (area: Area) => void, onChange?: () => void) {
  const area = ref(first)
  const chosen = ref(first)
  const open = ref(false)

  function choose(next: Area) {
    const isOther = !sameArea(next, area.value)
    store(next)
    area.value = next
    chosen.value = next
    open.value = false
    if (isOther) onChange?.()
  }

  const choice: AreaChoice = { area, chosen, open, choose }
  provide(AREA_CHOICE, choice)
  return choice
}

export interface AreaFilterOptions {
  onChange?: () => void
  /** the city named in the page's link, which applies until the user chooses another area */
  cityName?: string
}

/**
 * The shopper's area on a page that lists offers. The page adds `areaFields` to its requests,
 * renders `<AreaModal />` and opens it with `openArea`. `onChange` reloads the list, also when the
 * area was changed on another page.
 */
export function useAreaFilter({ onChange, cityName }: AreaFilterOptions = {}) {
  /** the shopper's area when this page last read it */
  let known = storedArea() ?? wholeCountry()
  function store(next: Area) {
    known = next
    storeArea(next)
  }
  const { area, open, choose } = useAreaChoice(known, store, onChange)
  if (cityName) area.value = { ...known, cityName }

  onShow(() => {
    const stored = storedArea()
    if (!stored) storeArea(known)
    else if (!sameArea(stored, known)) choose(stored)
  })

  return {
    area,
    /**
     * the request parameters; `flagName` is the endpoint's name for the flag "chosen by the user"
     */
    areaFields(flagName: 'loc_type' | 'is_menual') {
      const { province_id, city_id, area_id, province, city, area: name, is_menual } = area.value
      return { province_id, city_id, area_id, province, city, area: name, [flagName]: is_menual }
    },
    openArea: () => {
      open.value = true
    },
    showWholeCountry: () => choose(wholeCountry(1)),
  }
}
