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

/** The providers available on this device. A native shell has none, since it would need their SDKs. */
export const consentProviders = (screen: string): Provider[] =>
  screen && !nativeShell ? ['weixin', 'apple'] : []

/**
 * Opens the provider's consent page in a popup window, and rejects with a message if the user
 * refuses. If popups are blocked, it navigates to that page instead, which returns to `redirect`
 * with a code for `takeConsentCode`.
 */
export function askConsent(
  screen: string,
  provider: Provider,
  redirect?: string,
): Promise<Consent> {
  const state = newState()
  const opened = open(withQuery(screen, { provider, state }), 'consent', 'width=420,height=640')
  // A web view without several windows navigates this one to the consent page, and returns it.
  if (!opened || opened === window) {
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
      // Any window can post messages to this one, so check the origin and the state.
      if (origin !== location.origin || data?.state !== state) return
      finish(() => (data.error ? reject(new Error(data.error)) : resolve(data)))
    }
    addEventListener('message', hear)
    const timer = setInterval(() => {
      // The closed window's last message may still be on its way.
      if (opened.closed) setTimeout(() => finish(() => reject(new Error(CANCELLED))), 300)
    }, 500)
  })
}

/**
 * Returns the code that the consent page redirected back with, and removes it from the URL. A code
 * whose `state` this app did not create is ignored, because it could sign the user in to an
 * attacker's account.
 */
export function takeConsentCode(query: { code?: string; state?: string }): string {
  const { code, state, ...others } = query
  if (!code) return ''
  const asked = storage.get(STATE)
  storage.remove(STATE)
  history.replaceState(history.state, '', withQuery(location.pathname, others))
  return asked && asked === state ? (code.split(',').pop() ?? '') : ''
}
