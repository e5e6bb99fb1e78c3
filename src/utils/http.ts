import { rememberPage, withQuery } from '@/kit'
import { pushClientId } from '@/kit/device/push'
import { systemInfo } from '@/kit/device/system'
import { registry } from '@/pages'
import { compareClocks } from './clock'
import { $mConfig } from './config'
import { $mHelper } from './helper'
import { acting, lateWrites } from './lateWrites'
import { $mStore, rememberMember } from './store'
import { type Request, type Silence, transport } from './transport'
import { asRecord, int } from './values'

/** our choice: `code` is 200 for success and `message` is shown otherwise. Pages read only `data`. */
export interface Answer<T = unknown> {
  code: number
  message: string
  data: T
}

/** Wraps local data as a response, for a loader that sometimes needs no request. */
export const answerWith = <T>(data: T): Answer<T> => ({ code: 200, message: '', data })

/** A failed request. `$http` shows `message` as a toast, so a page only has to reset its busy state. */
export class HttpError extends Error {
  override name = 'HttpError'

  constructor(
    message: string,
    readonly status = 0,
    /** False if the device was offline, so that the request cannot have arrived. */
    readonly isSent = true,
  ) {
    super(message)
  }

  /** True if there was no response or a server error, so a write may or may not have been stored. */
  get isUnanswered() {
    return !this.status || this.status >= 500
  }

  get needsMember() {
    return this.status === 401
  }

  /** True if the record does not exist or this member may not see it. */
  get isGone() {
    return this.status === 403 || this.status === 404
  }
}

/** Whether a request failed without a clear response, so that the server may have carried it out. */
export const isLost = (failure: unknown): failure is HttpError =>
  failure instanceof HttpError && failure.isUnanswered && failure.isSent

/**
 * The message of the pending error toast. The toast waits one task, so that `failureOf` can cancel
 * it when the page shows the error itself.
 */
let untold = ''

function tellSoon(message: string) {
  untold = message
  setTimeout(() => {
    $mHelper.toast(untold)
    untold = ''
  })
}

/** For a `catch` with nothing to do. It ignores an `HttpError` and logs anything else, which is a bug. */
export function passOver(failure: unknown): undefined {
  if (!(failure instanceof HttpError)) console.error(failure)
}

/**
 * Turns a failure into the error that a page shows in place of its content, and cancels the toast
 * with the same message. A bug gets a general message. With `isDrawn: false` it returns null and
 * lets the toast appear.
 */
export function failureOf(failure: unknown, { isDrawn = true } = {}): HttpError | null {
  passOver(failure)
  if (!isDrawn) return null
  if (!(failure instanceof HttpError)) return new HttpError('加载失败，请重试')
  if (untold === failure.message) untold = ''
  return failure
}

/** For a `catch` where a record that is gone is an answer like any other. Other failures are thrown. */
export function passGone(failure: unknown): undefined {
  if (!(failure instanceof HttpError && failure.isGone)) throw failure
  failureOf(failure)
}

export interface UploadOptions {
  filePath: string | Blob
  name?: 'file'
  /** Milliseconds to wait for more progress or for the response. */
  timeout?: number
  /** The URL's query. Any option not listed here is sent as a form field. */
  query?: object
  /** Extra headers for this upload. */
  headers?: Record<string, string>
  /** Lets the caller subscribe to the upload's progress, from 0 to 100. */
  getTask?: (task: { onProgressUpdate(told: (at: { progress: number }) => void): void }) => void
  [field: string]: unknown
}

/** The device headers of every request. */
const device: Record<string, string> = {}

/** Header values must be Latin-1, but a brand name may be Chinese. */
const plain = (value: unknown) => String(value ?? '').replace(/[^ -~]/gu, encodeURIComponent)

/** Fills in the device headers. It is called once at start-up. */
export async function setDeviceHeaders() {
  const info = systemInfo()
  Object.assign(device, {
    'device-name': plain(info.brand),
    width: plain(info.screenWidth),
    height: plain(info.screenHeight),
    os: info.platform,
    'os-version': plain(`${info.osName} ${info.osVersion}`),
    'app-info': plain(
      JSON.stringify({
        appId: info.appId,
        appVersion: info.appVersion,
        appVersionCode: info.appVersionCode,
        appWgtVersion: info.appVersion,
        appLanguage: info.language,
      }),
    ),
  })
  // The push service can be slow, so the first requests go out without its id.
  device.appcid = plain(await pushClientId())
}

async function exchange<T>(
  method: Request['method'],
  url: string,
  body?: object,
  { headers, ...options }: Partial<Request> = {},
): Promise<Answer<T>> {
  const token = $mStore.accessToken
  const isTheirs = rememberMember()
  const isOnline = navigator.onLine
  const sentAt = Date.now()
  const response = await transport
    .send({
      method,
      url: $mConfig.baseUrl + url,
      headers: { ...device, ...(token && { 'x-api-key': token }), ...headers },
      body,
      timeout: registry.networkTimeout.request,
      ...options,
    })
    .catch((silence: Silence) =>
      fail(
        silence === 'timeout' ? '网络超时，请稍后重试' : '网络连接失败，请检查网络后重试',
        0,
        isOnline,
      ),
    )
    .finally(() => {
      // Whoever has signed in since must not see what the response leads to, not even a toast.
      if ($mStore.hasLogin && !isTheirs()) fail('', 401)
    })
  compareClocks(response.date, sentAt)
  // A proxy's error page is not JSON.
  const data = asRecord(response.data) as Partial<Answer<T>>
  const code = int(data.code)
  // The server may report an HTTP status as `code` inside a response with status 200.
  const status = response.status < 400 && code >= 400 && code < 600 ? code : response.status
  if (status === 401) {
    if (!token) return fail('请先登录', status)
    const message = data.message || '登录已过期，请重新登录'
    // Several requests may get a 401 at once. Only the first one signs the member out.
    if ($mStore.accessToken === token) {
      $mStore.logout()
      $mHelper.backToLogin()
      // A list would say it on its own page, which the sign-in covers.
      $mHelper.toast(message)
    }
    return fail(message, status)
  }
  if (!('code' in data)) return fail('服务器开小差了，请稍后再试', status < 400 ? 0 : status)
  if (status >= 400 || code !== 200) return fail(data.message || '请求失败，请重试', status)
  return data as Answer<T>
}

function fail(...about: ConstructorParameters<typeof HttpError>): never {
  throw new HttpError(...about)
}

/** Fails like a request, with a toast, for a failure that the app finds in a response or a file. */
export function failWithToast(message: string, status?: number): never {
  tellSoon(message)
  return fail(message, status)
}

async function send<T>(...request: Parameters<typeof exchange>): Promise<Answer<T>> {
  try {
    return await exchange<T>(...request)
  } catch (failure) {
    if (failure instanceof HttpError) tellSoon(failure.message)
    throw failure
  }
}

/** Sends a request that changes something. Pages that show what it has changed reload. */
async function write<T>(...request: Parameters<typeof exchange>): Promise<Answer<T>> {
  const page = rememberPage()
  try {
    const answer = await send<T>(...request)
    // The page in view was loaded before the write.
    if ([page, ...acting].some(({ isShown }) => !isShown())) lateWrites.value++
    return answer
  } catch (failure) {
    // A GET that writes has no input of its own. If it is refused, the page has offered it too late.
    if (isLost(failure) || request[0] === 'GET') lateWrites.value++
    throw failure
  }
}

/** The API client. It adds the token, checks the response envelope and shows failures as toasts. */
export const $http = {
  get: <T = unknown>(url: string, fields?: object) => send<T>('GET', withQuery(url, fields)),
  /** For a GET that changes something, such as "take delivery". */
  act: <T = unknown>(url: string, fields?: object) => write<T>('GET', withQuery(url, fields)),
  post: <T = unknown>(url: string, body: object = {}) => write<T>('POST', url, body),
  put: <T = unknown>(url: string, body: object = {}) => write<T>('PUT', url, body),
  delete: <T = unknown>(url: string, fields?: object) => write<T>('DELETE', url, fields),

  /** Requests that show no toast when they fail, for background work such as adverts and polls. */
  quiet: {
    get: <T>(url: string, fields?: object) => exchange<T>('GET', withQuery(url, fields)),
    post: <T>(url: string, body: object = {}) => exchange<T>('POST', url, body),
  },

  /** Uploads one file. The response's `data.url` is its URL. */
  async upload(url: string, options: UploadOptions): Promise<Answer<{ url: string }>> {
    const { filePath, name = 'file', query, headers, timeout, getTask, ...fields } = options
    const form = new FormData()
    for (const [field, value] of Object.entries(fields))
      if (value !== undefined && value !== null) form.append(field, String(value))
    form.append(name, await readFile(filePath))
    let tell = (_: { progress: number }) => {}
    getTask?.({
      onProgressUpdate(told) {
        tell = told
      },
    })
    const answer = await send<{ url: string }>('POST', withQuery(url, query), form, {
      headers,
      timeout: timeout ?? registry.networkTimeout.uploadFile,
      onProgress: (progress) => tell({ progress }),
    })
    return answer.data?.url ? answer : failWithToast('上传失败，请重试')
  },
}

async function readFile(source: string | Blob): Promise<Blob> {
  try {
    const file = typeof source === 'string' ? await (await fetch(source)).blob() : source
    // Read a byte first: a file that was moved after picking would otherwise fail like a network
    // error.
    await file.slice(0, 1).arrayBuffer()
    return file
  } catch {
    return failWithToast('文件无法读取，请重新选择')
  }
}
