import { showService } from '@/composables'
import { member } from '@/features/member/member'
import { readRoute } from '@/kit'
import { $mHelper, $mRouter, $mStore, asRecord, int, sameId } from '@/utils'
import type { MenuEntry } from '@/utils/constData'

const OPEN_TO_ALL = ['/pages/index/notice/notice', '/pages/public/notice/notice']

/** Opens an entry of a member's menu. For most entries a visitor has to sign in first. */
export function menuNavTo(url: string) {
  if (!url) return
  const { path } = readRoute(url)
  if (path === '/pages/user/account/center' && sameId(member.value.member_card?.status, 0)) return
  if (!$mStore.hasLogin && !OPEN_TO_ALL.includes(path)) $mHelper.backToLogin()
  else if (path === '/pages/product/service/index') showService(url)
  else if (path === '/pages/merchant/apply') openShop(url)
  else $mRouter.push({ route: url })
}

/**
 * Opens the member's shop workspace or says why it is closed. Without a shop, opens the
 * application.
 */
function openShop(application: string) {
  const { id, state, status } = asRecord(member.value.store)
  if (int(id) <= 0 || int(state) === -1) return $mRouter.push({ route: application })
  const obstacle =
    (int(state) === 2 && '审核中，请稍后再试') ||
    (int(state) === 0 && '店铺已关闭') ||
    (int(status) === 0 && '店铺已禁用') ||
    (int(status) === -1 && '店铺已删除')
  if (obstacle) $mHelper.toast(obstacle)
  else $mRouter.push({ route: '/pages/merchant/index' })
}

/**
 * Whether the member sees an entry of the service grid. Entries are identified by their titles. The
 * server has one switch, named after live streaming, which hides the three workspaces' entries together.
 */
export function settingItemShowFilter({ title }: MenuEntry): boolean {
  const { isOpenCommission, isOpenLiveStreaming } = $mStore.globalConfig
  switch (title) {
    case '推广中心':
    case 'Distribution':
      return !member.value.promoter && isOpenCommission
    case '员工中心':
      return isOpenLiveStreaming && int(member.value.staff) > 0
    case '直播':
    case '商户中心':
      return isOpenLiveStreaming
    default:
      return true
  }
}
