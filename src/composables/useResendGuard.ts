import { toValue } from 'vue'
import { confirm, modal, rememberPage, useStack } from '@/kit'
// The dialog is needed exactly when the network is gone, so it comes with the page that may need it.
import '@/kit/question'
import { registry } from '@/pages'
import { failureOf, HttpError, isLost, passOver } from '@/utils/http'
import { isInDoubt, markSent } from '@/utils/sentMarks'
import { rememberMember } from '@/utils/store'

export interface ResendOptions {
  /** Reloads the list or record that would show the write, after its response was lost. */
  reload?: () => unknown
  /** Where the user can check it, if that is another page. It becomes the notice's main button. */
  lookUp?: { text: string; open: () => unknown }
  /**
   * Names what is sent, where that outlives its page: a stored basket, a checkout that can be opened
   * again. A reopened or reloaded page then still asks before a resend, also while the first request is
   * on its way. It names the thing without its details, such as the number of pieces.
   */
  draftKey?: string | (() => string)
  /**
   * With `draftKey`: the page shows whether the write was stored. Once opened again, it then asks only
   * if the response could still come at that time.
   */
  showsStored?: boolean
}

const MAY_BE_STORED = '本次提交可能已经成功，请先核对，以免重复提交。'
const SEND_AGAIN = '上次提交可能已经成功，再次提交可能造成重复。'

/**
 * Guards a write that must not happen twice, since the server does not recognise a resend. When the
 * response is lost, the user is told that the write may have succeeded, and is asked before the next
 * one with the same `key` is sent. Declining rejects with an `HttpError`, which `useBusy` ignores.
 */
export function useResendGuard({ reload, lookUp, draftKey, showsStored }: ResendOptions = {}) {
  /** Without a `draftKey`, a mark holds for this page only. */
  const own = String(Math.random())

  async function warn(failure: HttpError) {
    // The dialog replaces the toast.
    failureOf(failure)
    // The client's own message for a silent server would advise a retry.
    const title = failure.status ? failure.message : '没有收到答复'
    if (!lookUp) return modal(MAY_BE_STORED, title, '知道了')
    if (await confirm(MAY_BE_STORED, { title, ok: lookUp.text, no: '留在本页', isOwed: true }))
      lookUp.open()
  }

  /** `isNew` says that the thing is known to differ from what was sent before, so nobody is asked. */
  return async function guard<T>(
    send: () => Promise<T>,
    key: string | number = '',
    isNew = false,
  ): Promise<T> {
    const thing = `${toValue(draftKey) ?? own} ${key}`
    const { openedAt = 0 } = useStack().current.value ?? {}
    const since = showsStored ? openedAt - registry.networkTimeout.request : 0
    if (
      !isNew &&
      isInDoubt(thing, since) &&
      !(await confirm(SEND_AGAIN, { ok: '再次提交', isOwed: true }))
    )
      throw new HttpError('没有收到答复')
    const end = markSent(thing)
    // The same may be wanted twice, as in the cart. Only a lost response is a doubt then.
    if (!draftKey) end()
    const page = rememberPage()
    const isTheirs = rememberMember()
    try {
      const response = await send()
      // A covered page may be reloaded before it has shown the success.
      page.returned().then(end)
      return response
    } catch (failure) {
      // After a sign-out the doubt would be the next member's.
      if (isLost(failure) && isTheirs()) {
        markSent(thing)
        warn(failure).catch(passOver)
        Promise.resolve(reload?.()).catch(passOver)
      } else end()
      throw failure
    }
  }
}
