import { confirm, modal } from '@/kit'
import { loadDialog } from '@/kit/dialogs'
import { failureOf, type HttpError, isLost, passOver } from '@/utils/http'
import { $mStore } from '@/utils/store'

export interface ResendOptions {
  /** Reloads the list or record that would show the write, after its response was lost. */
  reload?: () => unknown
  /** Where the user can check it, if that is another page. It becomes the notice's main button. */
  lookUp?: { text: string; open: () => unknown }
  /** The storage key of a stored draft. A reopened page restores it, and must still ask before a resend. */
  draftKey?: string
}

const MAY_BE_STORED = '本次提交可能已经成功，请先核对，以免重复提交。'
const SEND_AGAIN = '上次提交可能已经成功，再次提交可能造成重复。'

const unansweredDrafts = new Map<string, HttpError>()

/**
 * Guards a write that must not happen twice, since the server does not recognise a resend. When the
 * response is lost, the user is told that the write may have succeeded, and is asked before the next
 * one with the same `key` is sent. Declining rejects with the earlier `HttpError`, which `useBusy`
 * ignores.
 */
export function useResendGuard({ reload, lookUp, draftKey }: ResendOptions = {}) {
  const unanswered = draftKey ? unansweredDrafts : new Map<string, HttpError>()
  // The dialog is needed exactly when the network is gone.
  loadDialog().catch(passOver)

  async function warn(failure: HttpError) {
    // The dialog replaces the toast.
    failureOf(failure)
    // The client's own message for a silent server would advise a retry.
    const title = failure.status ? failure.message : '没有收到答复'
    if (!lookUp) return modal(MAY_BE_STORED, title, '知道了')
    if (await confirm(MAY_BE_STORED, { title, ok: lookUp.text, no: '留在本页' })) lookUp.open()
  }

  return async function guard<T>(send: () => Promise<T>, key: string | number = ''): Promise<T> {
    const write = draftKey ? `${$mStore.accessToken} ${draftKey}` : String(key)
    const earlier = unanswered.get(write)
    if (earlier && !(await confirm(SEND_AGAIN, { ok: '再次提交' }))) throw earlier
    // A request that is sent while the device is offline cannot have arrived.
    const isOnline = navigator.onLine
    try {
      const response = await send()
      unanswered.delete(write)
      return response
    } catch (failure) {
      if (isOnline && isLost(failure)) {
        unanswered.set(write, failure)
        warn(failure).catch(passOver)
        Promise.resolve(reload?.()).catch(passOver)
      }
      throw failure
    }
  }
}
