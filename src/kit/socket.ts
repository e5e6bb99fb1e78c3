export interface SocketOptions {
  url: () => string
  /** Milliseconds to wait for the connection to open. */
  timeout: number
  onOpen?: () => void
  onMessage?: (text: string) => void
  /** Called when a connection has ended, whoever has closed it. */
  onLost?: () => void
}

const SLOWEST = 60

/** A WebSocket that reconnects silently, with a growing delay, whenever the connection drops. */
export function keepSocket({ url, timeout, onOpen, onMessage, onLost }: SocketOptions) {
  let socket: WebSocket | undefined
  let again: ReturnType<typeof setTimeout> | undefined
  let failures = 0

  function close() {
    clearTimeout(again)
    const last = socket
    socket = undefined
    last?.close()
    onLost?.()
  }

  /** Opens a new connection, closing the current one first. */
  function open() {
    close()
    let opening: WebSocket
    try {
      opening = new WebSocket(url())
    } catch (failure) {
      // The configured address is not one of a socket. The app works without.
      return console.warn(failure)
    }
    socket = opening
    const late = setTimeout(() => opening.close(), timeout)
    opening.onopen = () => {
      clearTimeout(late)
      failures = 0
      if (socket === opening) onOpen?.()
    }
    opening.onmessage = ({ data }) => {
      if (socket === opening) onMessage?.(String(data))
    }
    opening.onclose = () => {
      clearTimeout(late)
      if (socket !== opening) return
      close()
      again = setTimeout(open, Math.min(SLOWEST, 2 ** ++failures) * 1000)
    }
  }

  return {
    open,
    close,
    /** True while the socket is open or connecting. */
    get alive() {
      return !!socket
    },
    get connected() {
      return socket?.readyState === WebSocket.OPEN
    },
    send: (text: string) => socket?.send(text),
  }
}
