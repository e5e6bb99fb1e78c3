/*
 * Serves a member's notices, their push settings and the public announcements. Listing, counting,
 * marking all as read and clearing all share `meant`, so they act on the same selection for the
 * same `mode` and `getType`. Calls for single notices go through `call.mine` instead and ignore
 * the channel.
 */
import * as common from '../../../src/api/common'
import * as api from '../../../src/api/member'
import type { AnnouncementRow, AnnouncementView } from '../../../src/features/notices/announcement'
import type { Notice as NoticeRow } from '../../../src/features/notices/routes'
import { type AtLeast, type Call, findOrRefuse, type Module } from '../../core'
import { readFlag, readIds } from '../../fields'
import type { Notice } from './samples'

/** A member's notice in the format of the notice list. */
const row = ({ member_id: _, is_read, created_at, url, ...notice }: Notice) =>
  ({
    notify_id: notice.id,
    is_read: is_read ? '1' : '0',
    created_at,
    notify: { ...notice, params: { url } },
  }) satisfies AtLeast<NoticeRow>

/**
 * The empty value stands for no filter, because `meant` tests `getType` for truthiness.
 */
const btns = [
  { name: '全部', value: '' },
  { name: '喜欢我', value: 'like' },
  { name: '红娘', value: 'matchmaker' },
  { name: '系统', value: 'system' },
]

export const noticesModule: Module = ({ db, get, post }) => {
  /** The member's notices, or only those of the dating channel, filtered by chip. */
  function meant(call: Call) {
    // Parameters may come in the query or the body. If both have one, the body wins.
    const { mode, getType } = { ...call.query, ...call.body }
    // Outside the dating mode nothing is filtered out, so dating notices are included there too.
    // In dating mode, `getType` "like" keeps just the likes, and without it any notice with a
    // `dating` value stays.
    return call
      .mine(db.notices)
      .filter(({ dating }) => mode !== 'dating' || (getType ? dating === getType : dating))
  }

  get(api.notifyIndex, (call) => {
    // `filter` in `meant` made a new array, so reversing it leaves the table in order. Notices are
    // appended, hence this shows the latest first.
    const data = call.page(meant(call).reverse()).map(row)
    // The dating channel expects its chips along with the rows, the ordinary list a bare page.
    return call.query.mode === 'dating' ? { data, options: { btns } } : data
  })
  get(api.notifyUnRreadCount, (call) => ({
    count: meant(call).filter((notice) => !notice.is_read).length,
  }))
  get(api.notifyRead, (call) => {
    findOrRefuse(call.mine(db.notices), call.query.notify_id).is_read = true
  })
  get(api.notifyReadAll, (call) => {
    for (const notice of meant(call)) notice.is_read = true
  })

  // Compares by object identity, so callers must pass the stored notices themselves, not copies.
  const clear = (gone: Notice[]) => {
    db.notices = db.notices.filter((notice) => !gone.includes(notice))
  }
  post(api.notifyClear, (call) => {
    const ids = readIds(call.body.notify_ids)
    // Selecting from the member's own notices means that ids of other members' notices have no
    // effect.
    clear(call.mine(db.notices).filter((notice) => ids.includes(String(notice.id))))
  })
  post(api.notifyClearAll, (call) => clear(meant(call)))

  get(api.notifySubscriptionConfigIndex, (call) => call.me().push)
  post(api.notifySubscriptionConfigUpConfig, (call) => {
    // Any type other than "recommand" changes the `all` switch.
    const field = call.query.type === 'recommand' ? 'recommand' : 'all'
    call.me().push[field] = readFlag(call.body[field])
  })

  get(common.notifyAnnounceIndex, (call) => {
    // A missing or non-numeric id becomes 0, which selects the platform's own announcements.
    const merchantId = Number(call.query.merchant_id) || 0
    // Two booleans are compared, so dating announcements appear just in dating mode and the rest
    // just outside it.
    return call.page(
      db.announcements.filter(
        (each) =>
          each.merchant_id === merchantId &&
          (each.mode === 'dating') === (call.query.mode === 'dating'),
      ),
    ) satisfies AnnouncementRow[]
  })
  get(
    common.notifyAnnounceView,
    ({ query }) =>
      ({
        model: { ...findOrRefuse(db.announcements, query.id), data: { time_visible: 1 } },
        topTemplate: '',
        footerTemplate: '',
      }) satisfies AtLeast<AnnouncementView>,
  )
}
