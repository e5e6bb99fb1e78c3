/*
 * Keeps the searched keywords in storage and mirrors them in a ref for display.
 */
import { ref } from 'vue'
import { confirm, storage } from '@/kit'
import { asList } from '@/utils/values'

/** The last ten different keywords searched on this device, newest first. */
export function useHistory() {
  const read = () => asList<string>(storage.get('OldKeys'))
  const oldKeywordList = ref(read())

  return {
    oldKeywordList,
    saveKeyword(keyword: string) {
      // Dropping the keyword first moves a repeated one to the front: saving "b" to [a, b, c]
      // gives [b, a, c].
      const others = read().filter((each) => each !== keyword)
      oldKeywordList.value = [keyword, ...others].slice(0, 10)
      storage.set('OldKeys', oldKeywordList.value)
    },
    async clearHistory() {
      if (!(await confirm('确定清除历史搜索记录？'))) return
      oldKeywordList.value = []
      storage.remove('OldKeys')
    },
  }
}
