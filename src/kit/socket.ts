export interface SocketOptions {
  url: () => string
  /** milliseconds in which a connection must open */
  timeout: number
  onOpen?: () => void
  onMessage?: (text: string) => void
}

const SLOWEST = 60

/** A web socket that comes back by itself after the network dropped it, and tells nobody. */
export function keepSocket({ url, timeout, onOpen, onMessage }: SocketOptions) {
  let socket: WebSocket | undefined
  let again: ReturnType<typeof setTimeout> | undefined
  let failures = 0

  function close() {
    clearTimeout(again)
    const last = socket
    socket = undefined
    last?.close()
  }

  /** Closes the present connection, if there is one, and makes a new one. */
  function open() {
    close()
    const opening = new WebSocket(url())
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
      socket = undefined
      again = setTimeout(open, Math.min(SLOWEST, 2 ** ++failures) * 1000)
    }
  }

  return {
    open,
    close,
    /** open or about to be */
    get alive() {
      return !!socket
    },
    get connected() {
      return socket?.readyState === WebSocket.OPEN
    },
    send: (text: string) => socket?.send(text),
  }
}
