import { storage } from '../storage'
import { nativeShell } from './native'

/** A random, stored id for devices that have no push service. */
function ownId(): string {
  const kept = storage.get<string>('pushClientId')
  if (kept) return kept
  const bytes = [...crypto.getRandomValues(new Uint8Array(16))]
  const id = bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('')
  storage.set('pushClientId', id)
  return id
}

async function register(): Promise<string> {
  const { PushNotifications } = await import('@capacitor/push-notifications')
  const token = new Promise<string>((resolve, reject) => {
    PushNotifications.addListener('registration', ({ value }) => resolve(value))
    PushNotifications.addListener('registrationError', reject)
    // A phone without Google's services never responds.
    setTimeout(reject, 10_000)
  })
  const [id] = await Promise.all([token, PushNotifications.register()])
  // Getting the id needs no permission, but showing notifications does.
  PushNotifications.requestPermissions()
  return id
}

/** On Android, registering crashes the app if the push service has not been configured. */
const hasPushService =
  nativeShell === 'ios' || (nativeShell === 'android' && !!import.meta.env.VITE_ANDROID_PUSH)

// our choice: the push client id is the device token of Firebase or of Apple's push service
let clientId: Promise<string> | undefined

/**
 * The id to which the server sends push notifications. On a phone, the first call also asks for
 * permission.
 */
export function pushClientId(): Promise<string> {
  clientId ??= hasPushService ? register().catch(ownId) : Promise.resolve(ownId())
  return clientId
}

const contentOf = (data: { content?: unknown } = {}) =>
  typeof data.content === 'string' ? data.content : JSON.stringify(data)

/**
 * Listens for a tap on a notification ("click") or for one that arrives while the app is open
 * ("receive"). Neither happens in a browser.
 */
export async function onPush(
  event: 'click' | 'receive',
  handler: (content: string) => void,
): Promise<void> {
  if (!nativeShell) return
  const { PushNotifications } = await import('@capacitor/push-notifications')
  if (event === 'click')
    await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
      handler(contentOf(notification.data)),
    )
  else
    await PushNotifications.addListener('pushNotificationReceived', ({ data }) =>
      handler(contentOf(data)),
    )
}

/**
 * Sets the badge on the app's icon. In a native shell notifications raise it, so it is only ever
 * cleared, on iOS.
 */
export async function setAppBadge(count: number): Promise<void> {
  // The badge is not essential, so a failure is ignored.
  try {
    if (!nativeShell) await navigator.setAppBadge?.(count)
    else if (nativeShell === 'ios' && !count) {
      const { PushNotifications } = await import('@capacitor/push-notifications')
      await PushNotifications.removeAllDeliveredNotifications()
    }
  } catch {}
}
