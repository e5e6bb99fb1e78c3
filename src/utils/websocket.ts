import { keepSocket } from '@/kit/socket'
import { registry } from '@/pages'
import { $mConfig } from './config'

const socket = keepSocket({
  url: () => $mConfig.websocketUrl,
  timeout: registry.networkTimeout.connectSocket,
})

/** The app socket. It only shows the server that the device is online and carries no messages. */
export const $mWebsocket = {
  get conncted() {
    return socket.connected
  },
  initWebsocket: socket.open,
}
