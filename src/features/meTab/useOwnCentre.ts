import { computed, ref, watch } from 'vue'
import { loadMember, member } from '@/features/member/member'
import { initNotifyNum } from '@/features/notices/unread'
import { onShow, onTitleButton, tabBar, usePage } from '@/kit'
import { $mConstDataConfig, $mStore } from '@/utils'
import { menuNavTo } from './menu'

const MESSAGES = 1

/**
 * A page that is the member's own centre: it loads their record at every show, and its bar leads to
 * the settings and, under a dot while some are unread, to the notices. Answers whether nothing is
 * known of the member yet.
 */
export function useOwnCentre(openNotices: () => unknown, card?: object) {
  const loading = ref(false)
  onShow(async () => {
    if (!$mStore.hasLogin) return
    loading.value = true
    // Without an answer the member stays as last seen.
    await Promise.allSettled([loadMember(card), initNotifyNum()])
    loading.value = false
  })

  const { redDots } = usePage()
  watch(
    () => tabBar.badges[$mConstDataConfig.notifyIndex],
    (count) => (count ? redDots.add(MESSAGES) : redDots.delete(MESSAGES)),
    { immediate: true },
  )
  onTitleButton((index) => {
    if (index !== MESSAGES) return menuNavTo('/pages/set/set')
    redDots.delete(MESSAGES)
    openNotices()
  })

  return computed(() => loading.value && !member.value.id)
}
