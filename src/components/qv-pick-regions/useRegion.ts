import { onScopeDispose, ref, watch } from 'vue'
import { provinceList } from '@/api/common'
import { $mHelper } from '@/utils/helper'
import { $http, passOver } from '@/utils/http'
import { newestOnly } from '@/utils/newestOnly'
import { asList, type Id, int, sameId } from '@/utils/values'

interface Region {
  id: Id
  title: string
}

const LEVELS = ['province', 'city', 'area'] as const
type Level = (typeof LEVELS)[number]

/** The region in a record of the page, which has an `id` if it is stored. */
export type RegionValue = { [level in `${Level}_id`]?: Id } & {
  [level in Level]?: string
} & { id?: Id; pca_string?: string }

export interface RegionOptions {
  /** The page's record. It supplies the initial region and receives the choice. */
  record: () => RegionValue
  /** Which titles the text shows: 0 all, 2 the first two, -1 the last, and so on. */
  textLevel: () => number
  /** writes the titles as well as the ids */
  withTitles: () => boolean
  mode: () => string
  /** Called when a region has been written into the record, for a new one also without a choice. */
  onChoice: () => void
  /** Called when the member has chosen, not when the picker has preselected a region. */
  onChange?: () => void
}

/**
 * The state of a three-wheel region picker. The ids that it writes always belong together, however
 * fast the wheels move. The wheels follow a record that loads late.
 */
export function useRegion({
  record,
  textLevel,
  withTitles,
  mode,
  onChoice,
  onChange,
}: RegionOptions) {
  const columns = ref<Region[][]>([[], [], []])
  /** The ids that the wheels show. */
  const wheels = ref<Id[]>([])
  const text = ref('全国')
  const loading = ref(false)
  let chosen: (Region | undefined)[] = []
  const requests = newestOnly()
  let hasFailed = false

  const lists = new Map<string, Region[]>()
  async function listOf(level: number, pid?: Id): Promise<Region[]> {
    const key = `${level}/${pid}`
    const list =
      lists.get(key) ??
      asList<Region>((await $http.get(provinceList, { getMode: mode(), level, pid })).data)
    lists.set(key, list)
    return list
  }

  const stored = () => LEVELS.map((level) => record()[`${level}_id`] ?? '')
  const standWheels = () => {
    wheels.value = chosen.map((region) => region?.id ?? '')
  }

  /** Loads the wheels for these ids. A level without an id gets its first entry. */
  async function load(ids: Id[], isMove = false) {
    const isOutdated = requests.begin()
    loading.value = true
    hasFailed = false
    // Until its own entries have arrived, the last record's region must not be taken for this one.
    if (!isMove) chosen = []
    const next: Region[][] = []
    const regions: (Region | undefined)[] = []
    try {
      for (const index of LEVELS.keys()) {
        const above = regions[index - 1]
        const list = index && !above ? [] : await listOf(index + 1, above?.id)
        if (isOutdated()) return
        next.push(list)
        regions.push(list.find(({ id }) => sameId(id, ids[index])) ?? list[0])
      }
    } catch (failure) {
      passOver(failure)
      if (isOutdated()) return
      hasFailed = true
      loading.value = false
      if (!chosen.length) {
        columns.value = [[], [], []]
        text.value = '全国'
      }
      standWheels()
      return
    }
    loading.value = false
    columns.value = next
    chosen = regions
    standWheels()
    const isNew = !int(record().id) && !ids.some(int)
    const isAtRegion = (index: number) => int(ids[index]) === int(regions[index]?.id)
    // A stored record keeps its region until the user chooses another, also if it has none, ends with
    // a city, or no longer exists. The wheels cannot show that, and stand on the first entry.
    if (!isMove && !isNew && !LEVELS.every((_, index) => isAtRegion(index))) {
      const isLost = ids.some((id, index) => int(id) && !isAtRegion(index))
      const titles = regions.map((region, index) => (int(ids[index]) && region?.title) || '')
      text.value = isLost ? '请重新选择地区' : textOf(titles) || '请选择地区'
      return
    }
    write()
    if (isMove) onChange?.()
    onChoice()
  }

  function textOf(titles: string[]) {
    const level = textLevel()
    const named = level < 0 ? titles.slice(level) : titles.slice(0, level || undefined)
    // A city without districts stands for itself where only the district is named.
    const smallest = titles.filter(Boolean).slice(-1)
    return named.filter(Boolean).join(', ') || smallest.join()
  }

  function write() {
    const titles = chosen.map((region) => region?.title ?? '')
    text.value = textOf(titles)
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

  // The record may outlive the picker, which must not write into it later.
  onScopeDispose(() => {
    requests.begin()
    loading.value = false
  }, true)

  /**
   * Waits for pending requests. Returns false if they failed, and also if they brought new entries
   * to choose from: the user has not seen those yet and must confirm them. With `accepts`, the user
   * has seen the wheels and takes the region that they show.
   */
  async function arrived(accepts = false) {
    const seen = columns.value
    // A stored record without a region may stay so, unless the user takes one.
    const isStored = !chosen.length && (stored().some(int) || (!accepts && !!int(record().id)))
    if (!loading.value) {
      if (chosen.length && accepts) accept()
      if (chosen.length || isStored) return true
      load(stored())
    }
    while (loading.value) await new Promise((resolve) => watch(loading, resolve, { once: true }))
    if (hasFailed) return false
    const isSeen = columns.value.every((list, index) => !list.length || list === seen[index])
    if (isStored || isSeen) return true
    $mHelper.toast('请确认地区')
    return false
  }

  function accept() {
    if (stored().every((id, index) => int(id) === int(chosen[index]?.id))) return
    write()
    onChange?.()
    onChoice()
  }

  return {
    arrived,
    columns,
    wheels,
    text,
    loading,
    retry: () => load(stored()),
    /** Call this when a level's wheel has moved. It resets the levels below. */
    move: (level: number) => load(wheels.value.slice(0, level + 1), true),
  }
}
