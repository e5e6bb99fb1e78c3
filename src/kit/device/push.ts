import { storage } from '../storage'
import { nativeShell } from './native'

/** Names the device where no push service does. */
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
    // A phone without its maker's services never answers.
    setTimeout(reject, 10_000)
  })
  const [id] = await Promise.all([token, PushNotifications.register()])
  // The id needs no permission; showing notices does.
  PushNotifications.requestPermissions()
  return id
}

/** On Android, asking a push service that was not set up ends the app. */
const hasPushService =
  nativeShell === 'ios' || (nativeShell === 'android' && !!import.meta.env.VITE_ANDROID_PUSH)

// our choice: the push client id is the device token of Firebase or of Apple's push service
let clientId: Promise<string> | undefined

/** The id under which notices reach this device. On a phone the user is then asked to allow them. */
export function pushClientId(): Promise<string> {
  clientId ??= hasPushService ? register().catch(ownId) : Promise.resolve(ownId())
  return clientId
}

const contentOf = (data: { content?: unknown } = {}) =>
  typeof data.content === 'string' ? data.content : JSON.stringify(data)

/**
 * "click": the user tapped a notice; "receive": one came while the app is open. A browser gets
 * neither: its notices come with the pages' own requests.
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

/** The number on the app's icon. On a phone notices raise it themselves: there it is only cleared. */
export async function setAppBadge(count: number): Promise<void> {
  // The badge is an ornament: a system that refuses it needs no message.
  try {
    if (!nativeShell) await navigator.setAppBadge?.(count)
    else if (nativeShell === 'ios' && !count) {
      const { PushNotifications } = await import('@capacitor/push-notifications')
      await PushNotifications.removeAllDeliveredNotifications()
    }
  } catch {}
}
