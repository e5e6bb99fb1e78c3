import { computed, ref, watch } from 'vue'
import { loadMember, member } from '@/features/member/member'
import { initNotifyNum } from '@/features/notices/unread'
import { onShow, onTitleButton, tabBar, usePage } from '@/kit'
import { $mConstDataConfig, $mStore } from '@/utils'
import { menuNavTo } from './menu'

const MESSAGES = 1

/**
 * The shared behaviour of a member's own centre. It loads the member's record at every show. The
 * navigation bar's buttons open the settings and the notices, with a red dot while some are unread.
 * The result is true while the member's record is loading for the first time.
 */
export function useOwnCentre(openNotices: () => unknown, card?: object) {
  const loading = ref(false)
  onShow(async () => {
    if (!$mStore.hasLogin) return
    loading.value = true
    // If a request fails, the last known data stays.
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
