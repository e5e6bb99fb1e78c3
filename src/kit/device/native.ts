/** The globals that the native shell adds to its web view. A browser has neither. */
const shell = globalThis as {
  androidBridge?: unknown
  webkit?: { messageHandlers?: { bridge?: unknown } }
}

/** The native shell that the app runs in, or '' in a browser. */
export const nativeShell: 'android' | 'ios' | '' = shell.androidBridge
  ? 'android'
  : shell.webkit?.messageHandlers?.bridge
    ? 'ios'
    : ''
