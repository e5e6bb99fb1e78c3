import { confirm, modal, rememberPage } from '@/kit'
import { loadDialog } from '@/kit/dialogs'
import { failureOf, HttpError, isLost, passOver } from '@/utils/http'
import { lateWrites } from '@/utils/lateWrites'
import { isInDoubt, isOnItsWay, markSent } from '@/utils/sentMarks'

export interface ResendOptions {
  /** Reloads the list or record that would show the write, after its response was lost. */
  reload?: () => unknown
  /** Where the user can check it, if that is another page. It becomes the notice's main button. */
  lookUp?: { text: string; open: () => unknown }
  /**
   * Names what is sent, where that outlives its page: a stored basket, a checkout that can be opened
   * again. A reopened or reloaded page then still asks before a resend. It must differ for each
   * basket or checkout, so that the next one is not held back.
   */
  draftKey?: string | (() => string)
  /**
   * With `draftKey`: the page shows whether the write was stored. Once opened again, it then asks only
   * as long as the response may still come.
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
  const unanswered = new Set<string>()
  // The dialog is needed exactly when the network is gone. The app's first screen must not load it, so
  // `writeOff` creates its guard only when a code has been scanned.
  loadDialog().catch(passOver)

  async function warn(failure: HttpError) {
    // The dialog replaces the toast.
    failureOf(failure)
    // The client's own message for a silent server would advise a retry.
    const title = failure.status ? failure.message : '没有收到答复'
    if (!lookUp) return modal(MAY_BE_STORED, title, '知道了')
    if (await confirm(MAY_BE_STORED, { title, ok: lookUp.text, no: '留在本页' })) lookUp.open()
  }

  /** Marks the write for this page, and also for pages opened later if it has a `draftKey`. */
  function mark(write: string, outlives: boolean) {
    const unmark = outlives ? markSent(write) : undefined
    const isRepeated = unanswered.has(write)
    unanswered.add(write)
    return (isStored: boolean) => {
      unmark?.(isStored)
      // A refusal says nothing about an earlier attempt.
      if (isStored || !isRepeated) unanswered.delete(write)
    }
  }

  function mayBeStored(write: string, outlives: boolean) {
    if (unanswered.has(write)) return true
    return outlives && (showsStored ? isOnItsWay(write) : isInDoubt(write))
  }

  return async function guard<T>(send: () => Promise<T>, key: string | number = ''): Promise<T> {
    const draft = typeof draftKey === 'function' ? draftKey() : draftKey
    const outlives = draft !== undefined
    const write = [draft, key].filter(Boolean).join(' ')
    if (mayBeStored(write, outlives) && !(await confirm(SEND_AGAIN, { ok: '再次提交' })))
      throw new HttpError('没有收到答复')
    // A request that is sent while the device is offline cannot have arrived.
    const isOnline = navigator.onLine
    const page = rememberPage()
    const unmark = mark(write, outlives)
    try {
      const response = await send()
      unmark(true)
      // The page in view was loaded before the write.
      if (!page.isShown()) lateWrites.value++
      return response
    } catch (failure) {
      if (!isOnline || !isLost(failure)) unmark(false)
      else {
        warn(failure).catch(passOver)
        Promise.resolve(reload?.()).catch(passOver)
      }
      throw failure
    }
  }
}
