import { ref } from 'vue'
import type { DatingListData, PersonRow } from '@/features/person/types'
import { useDatingList } from '@/features/person/useDatingList'

/** The public list of singles or matchmakers, filtered by area, chip and keyword. */
export function usePeopleList(url: string, cityName?: string) {
  const keyword = ref('')
  const people = useDatingList<PersonRow, DatingListData>(
    { url, query: () => ({ keyword: keyword.value.trim() }) },
    cityName,
  )
  return { ...people, keyword }
}
