export interface Request {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  url: string
  headers: Record<string, string>
  /** our choice: a record is sent as JSON, a form as it is */
  body?: object
  /** The timeout in milliseconds. Each progress of an upload restarts it. */
  timeout: number
  /** Called with the percentage of a form that has been sent. */
  onProgress?: (percent: number) => void
}

export interface Response {
  status: number
  /** The parsed JSON body, or the raw text if it is not JSON. */
  data: unknown
  /** The header that tells the server's time. */
  date?: string | null
}

/** Why a request got no response. */
export type Silence = 'timeout' | 'network'

async function send(request: Request): Promise<Response> {
  const { method, url, headers, body, timeout } = request
  if (body instanceof FormData) return upload(body, request)
  const call = new AbortController()
  const timer = setTimeout(() => call.abort(), timeout)
  try {
    const response = await fetch(url, {
      method,
      headers: body ? { ...headers, 'content-type': 'application/json' } : headers,
      body: body && JSON.stringify(body),
      // Caches ignore the token, so the next member on this phone would see this one's records.
      cache: 'no-store',
      signal: call.signal,
    })
    const date = response.headers.get('date')
    return { status: response.status, data: parse(await response.text()), date }
  } catch {
    // Leaving the page breaks off its requests, which is no failure. Timers no longer run then.
    await new Promise((resolve) => setTimeout(resolve))
    return Promise.reject<never>(call.signal.aborted ? 'timeout' : 'network')
  } finally {
    clearTimeout(timer)
  }
}

/** Unlike `fetch`, XMLHttpRequest reports an upload's progress in every browser. */
function upload(
  form: FormData,
  { method, url, headers, timeout, onProgress }: Request,
): Promise<Response> {
  return new Promise((resolve, reject: (silence: Silence) => void) => {
    const call = new XMLHttpRequest()
    call.open(method, url)
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = () => {
      clearTimeout(timer)
      timer = setTimeout(() => {
        reject('timeout')
        call.abort()
      }, timeout)
    }
    wait()
    call.onloadend = () => clearTimeout(timer)
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    call.onload = () => resolve({ status: call.status, data: parse(call.responseText) })
    call.onerror = () => reject('network')
    call.upload.onprogress = ({ loaded, total }) => {
      wait()
      onProgress?.(total ? Math.round((loaded / total) * 100) : 0)
    }
    call.send(form)
  })
}

export function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Tests replace `send`, so that the local platform responds in the same process. */
export const transport = { send }
