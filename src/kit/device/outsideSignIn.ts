import { stepOutside } from '../history'
import { withQuery } from '../route'
import { storage } from '../storage'
import { nativeShell } from './native'

export type Provider = 'weixin' | 'apple'

/** our choice: the consent page answers with a code for the server, or with Apple's sign-in record */
export interface Consent {
  code?: string
  appleInfo?: Record<string, unknown>
}

const CANCELLED = '用户取消了授权'
const STATE = 'consentState'

function newState(): string {
  const bytes = [...crypto.getRandomValues(new Uint8Array(16))]
  return bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('')
}

/** The providers that can be asked on this device: a native shell needs their own libraries for it. */
export const consentProviders = (screen: string): Provider[] =>
  screen && !nativeShell ? ['weixin', 'apple'] : []

/**
 * Shows the provider's consent screen in a window of its own. Fails with a message when the person
 * refuses. Where the browser allows no window, the screen takes this one's place and comes back to
 * `redirect` with a code, which `takeConsentCode` reads.
 */
export function askConsent(
  screen: string,
  provider: Provider,
  redirect?: string,
): Promise<Consent> {
  const state = newState()
  const opened = open(withQuery(screen, { provider, state }), 'consent', 'width=420,height=640')
  if (!opened) {
    if (!redirect) return Promise.reject(new Error('浏览器拦截了新窗口，请允许后重试'))
    storage.set(STATE, state)
    stepOutside(withQuery(screen, { provider, state, redirect }))
    return new Promise(() => {})
  }
  return new Promise((resolve, reject) => {
    const finish = (settle: () => void) => {
      clearInterval(timer)
      removeEventListener('message', hear)
      settle()
    }
    const hear = ({ origin, data }: MessageEvent) => {
      // Any window may send messages here.
      if (origin !== location.origin || data?.state !== state) return
      finish(() => (data.error ? reject(new Error(data.error)) : resolve(data)))
    }
    addEventListener('message', hear)
    const timer = setInterval(() => {
      // The last message may still be on its way from a window that has closed.
      if (opened.closed) setTimeout(() => finish(() => reject(new Error(CANCELLED))), 300)
    }, 500)
  })
}

/**
 * The code with which the consent screen came back to this page. A code that nobody here asked for
 * would sign the visitor into a stranger's account: it is ignored. It serves once and leaves the
 * address bar.
 */
export function takeConsentCode(query: { code?: string; state?: string }): string {
  const { code, state, ...others } = query
  if (!code) return ''
  const asked = storage.get(STATE)
  storage.remove(STATE)
  history.replaceState(history.state, '', withQuery(location.pathname, others))
  return asked && asked === state ? (code.split(',').pop() ?? '') : ''
}
