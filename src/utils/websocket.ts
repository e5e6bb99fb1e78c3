import { keepSocket } from '@/kit/socket'
import { registry } from '@/pages'
import { $mConfig } from './config'

const socket = keepSocket({
  url: () => $mConfig.websocketUrl,
  timeout: registry.networkTimeout.connectSocket,
})

/** The app's own socket: it tells the platform that this device is there; nothing travels on it. */
export const $mWebsocket = {
  get conncted() {
    return socket.connected
  },
  initWebsocket: socket.open,
}
