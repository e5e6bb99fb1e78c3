export interface Request {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  url: string
  headers: Record<string, string>
  /** our choice: a record is sent as JSON, a form as it is */
  body?: object
  /** The timeout in milliseconds. With `onProgress`, every progress event restarts it. */
  timeout: number
  /** Called with the percentage of the body that has been sent. */
  onProgress?: (percent: number) => void
}

export interface Response {
  status: number
  /** The parsed JSON body, or the raw text if it is not JSON. */
  data: unknown
}

/** Why a request got no response. */
export type Silence = 'timeout' | 'network'

function send(request: Request): Promise<Response> {
  return new Promise((resolve, reject: (silence: Silence) => void) => {
    // Unlike `fetch`, XMLHttpRequest reports upload progress in every browser.
    const call = new XMLHttpRequest()
    call.open(request.method, request.url)
    let timer: ReturnType<typeof setTimeout> | undefined
    const wait = () => {
      clearTimeout(timer)
      timer = setTimeout(() => {
        reject('timeout')
        call.abort()
      }, request.timeout)
    }
    wait()
    call.onloadend = () => clearTimeout(timer)
    for (const [name, value] of Object.entries(request.headers)) call.setRequestHeader(name, value)
    call.onload = () => resolve({ status: call.status, data: parse(call.responseText) })
    call.onerror = () => reject('network')
    const { body, onProgress } = request
    if (onProgress)
      call.upload.onprogress = ({ loaded, total }) => {
        wait()
        onProgress(total ? Math.round((loaded / total) * 100) : 0)
      }
    if (!body || body instanceof FormData) call.send(body)
    else {
      call.setRequestHeader('content-type', 'application/json')
      call.send(JSON.stringify(body))
    }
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
