import { ref, watch } from 'vue'
import { provinceList } from '@/api/common'
import { $http, passOver } from '@/utils/http'
import { type Id, int, sameId } from '@/utils/values'

interface Region {
  id: Id
  title: string
}

const LEVELS = ['province', 'city', 'area'] as const
type Level = (typeof LEVELS)[number]

/** The region in a record of the page. */
export type RegionValue = { [level in `${Level}_id`]?: Id } & {
  [level in Level]?: string
} & { pca_string?: string }

export interface RegionOptions {
  /** the page's record: read for the region to begin with, and written into */
  record: () => RegionValue
  /** the titles that the text names: 0 all, 2 the first two, -1 the last ... */
  textLevel: () => number
  /** writes the titles as well as the ids */
  withTitles: () => boolean
  mode: () => string
  /** after the first load and after each move */
  onChoice: () => void
}

/**
 * A region chosen on three wheels. The record always holds three ids that belong together, however
 * fast the wheels are moved; it follows a record of the page that arrives late.
 */
export function useRegion({ record, textLevel, withTitles, mode, onChoice }: RegionOptions) {
  const columns = ref<Region[][]>([[], [], []])
  /** the ids at which the wheels stand */
  const wheels = ref<Id[]>([])
  const text = ref('全国')
  const loading = ref(false)
  let chosen: (Region | undefined)[] = []
  let question = 0
  let hasFailed = false

  const lists = new Map<string, Region[]>()
  async function listOf(level: number, pid?: Id): Promise<Region[]> {
    const key = `${level}/${pid}`
    const list =
      lists.get(key) ??
      (await $http.get<Region[]>(provinceList, { getMode: mode(), level, pid })).data
    lists.set(key, list)
    return list
  }

  const stored = () => LEVELS.map((level) => record()[`${level}_id`] ?? '')
  const standWheels = () => {
    wheels.value = chosen.map((region) => region?.id ?? '')
  }

  /** Fills the wheels for the region with these ids; the first one stands where none is given. */
  async function load(ids: Id[], isMove = false) {
    const asked = ++question
    loading.value = true
    hasFailed = false
    const next: Region[][] = []
    const regions: (Region | undefined)[] = []
    try {
      for (const index of LEVELS.keys()) {
        const above = regions[index - 1]
        const list = index && !above ? [] : await listOf(index + 1, above?.id)
        if (asked !== question) return
        next.push(list)
        regions.push(list.find(({ id }) => sameId(id, ids[index])) ?? list[0])
      }
    } catch (failure) {
      passOver(failure)
      if (asked !== question) return
      hasFailed = true
      loading.value = false
      standWheels()
      return
    }
    loading.value = false
    columns.value = next
    chosen = regions
    standWheels()
    // A stored region that no longer exists stays as it is until the user chooses another.
    const isLost = ids.some((id, index) => int(id) && !sameId(id, regions[index]?.id))
    if (isLost && !isMove) {
      text.value = '请重新选择地区'
      return
    }
    write()
    onChoice()
  }

  function write() {
    const titles = chosen.map((region) => region?.title ?? '')
    const level = textLevel()
    const named = level < 0 ? titles.slice(level) : titles.slice(0, level || undefined)
    text.value = named.filter(Boolean).join(', ')
    const value = record()
    for (const [index, name] of LEVELS.entries()) {
      value[`${name}_id`] = chosen[index]?.id ?? ''
      if (withTitles()) value[name] = titles[index]
    }
    value.pca_string = text.value
  }

  watch(
    () => [record(), textLevel(), ...stored()],
    () => {
      const ids = stored()
      const isKnown = chosen.length && ids.every((id, index) => sameId(id, chosen[index]?.id))
      if (isKnown) write()
      else load(ids)
    },
    { immediate: true },
  )

  /** Waits for the lists on their way; false when the record is left without the region chosen. */
  async function arrived() {
    if (!loading.value) {
      if (chosen.length || stored().some(int)) return true
      load(stored())
    }
    while (loading.value) await new Promise((resolve) => watch(loading, resolve, { once: true }))
    return !hasFailed
  }

  return {
    arrived,
    columns,
    wheels,
    text,
    loading,
    retry: () => load(stored()),
    /** The wheel of a level was moved: those of the levels below begin anew. */
    move: (level: number) => load(wheels.value.slice(0, level + 1), true),
  }
}
