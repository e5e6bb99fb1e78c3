import { confirm, modal } from '@/kit'
import { loadDialog } from '@/kit/dialogs'
import { failureOf, HttpError, isLost, passOver } from '@/utils/http'
import { isInDoubt, markSent } from '@/utils/sentMarks'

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
}

const MAY_BE_STORED = '本次提交可能已经成功，请先核对，以免重复提交。'
const SEND_AGAIN = '上次提交可能已经成功，再次提交可能造成重复。'

/**
 * Guards a write that must not happen twice, since the server does not recognise a resend. When the
 * response is lost, the user is told that the write may have succeeded, and is asked before the next
 * one with the same `key` is sent. Declining rejects with an `HttpError`, which `useBusy` ignores.
 */
export function useResendGuard({ reload, lookUp, draftKey }: ResendOptions = {}) {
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

  /** Like `markSent`, but the mark ends with the page. */
  function markHere(write: string) {
    const isRepeated = unanswered.has(write)
    unanswered.add(write)
    return (isStored: boolean) => {
      if (isStored || !isRepeated) unanswered.delete(write)
    }
  }

  return async function guard<T>(send: () => Promise<T>, key: string | number = ''): Promise<T> {
    const draft = typeof draftKey === 'function' ? draftKey() : draftKey
    const write = draft ?? String(key)
    const mayBeStored = draft === undefined ? unanswered.has(write) : isInDoubt(write)
    if (mayBeStored && !(await confirm(SEND_AGAIN, { ok: '再次提交' })))
      throw new HttpError('没有收到答复')
    // A request that is sent while the device is offline cannot have arrived.
    const isOnline = navigator.onLine
    const unmark = draft === undefined ? markHere(write) : markSent(write)
    try {
      const response = await send()
      unmark(true)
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
