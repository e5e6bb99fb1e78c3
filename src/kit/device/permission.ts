import { nativeShell } from './native'

type State = PermissionState | 'limited' | 'prompt-with-rationale'

async function askShell(name: string): Promise<State> {
  if (name === 'ACCESS_FINE_LOCATION') {
    const { Geolocation } = await import('@capacitor/geolocation')
    return (await Geolocation.checkPermissions()).location
  }
  const { Camera } = await import('@capacitor/camera')
  const { camera, photos } = await Camera.checkPermissions()
  return name === 'CAMERA' ? camera : photos
}

async function askBrowser(name: string): Promise<State> {
  const known: Record<string, string> = { CAMERA: 'camera', ACCESS_FINE_LOCATION: 'geolocation' }
  if (!known[name]) return 'granted'
  const query = { name: known[name] } as PermissionDescriptor
  // A browser that cannot report the state will prompt when the permission is needed.
  return navigator.permissions?.query(query).then(
    ({ state }) => state,
    () => 'granted',
  )
}

/**
 * Checks a permission by its full Android name, and returns 0 if it is granted or -1 if not.
 * Dialling and a browser's file picker need no permission.
 */
export async function checkPermission(fullName: string): Promise<number> {
  const name = fullName.replace('android.permission.', '')
  if (name === 'CALL_PHONE') return 0
  const state = await (nativeShell ? askShell(name) : askBrowser(name))
  return state === 'granted' || state === 'limited' ? 0 : -1
}
