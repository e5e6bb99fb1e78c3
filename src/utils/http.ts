import { withQuery } from '@/kit'
import { pushClientId } from '@/kit/device/push'
import { systemInfo } from '@/kit/device/system'
import { registry } from '@/pages'
import { $mConfig } from './config'
import { $mHelper } from './helper'
import { $mStore } from './store'
import { type Request, type Silence, transport } from './transport'
import { asRecord, int } from './values'

/** our choice: `code` is 200 for success and `message` is shown otherwise. Pages read only `data`. */
export interface Answer<T = unknown> {
  code: number
  message: string
  data: T
}

/** What the app knows by itself, in the form of an answer. */
export const answerWith = <T>(data: T): Answer<T> => ({ code: 200, message: '', data })

/** A failed call. The user has already read `message`; pages only end their busy states. */
export class HttpError extends Error {
  override name = 'HttpError'

  constructor(
    message: string,
    readonly status = 0,
  ) {
    super(message)
  }

  /** Nobody knows whether the server has done what it was asked for. */
  get isUnanswered() {
    return !this.status || this.status >= 500
  }

  get needsMember() {
    return this.status === 401
  }

  /** The record is not there, or not this member's. */
  get isGone() {
    return this.status === 403 || this.status === 404
  }
}

/** The failure that is about to be told: a page that draws it gets the time to say so. */
let untold = ''

function tellSoon(message: string) {
  untold = message
  setTimeout(() => {
    $mHelper.toast(untold)
    untold = ''
  })
}

/** For a `catch` that has nothing to do: what the user was told is passed over, a fault is logged. */
export function passOver(failure: unknown): undefined {
  if (!(failure instanceof HttpError)) console.error(failure)
}

/**
 * What a page draws in place of what did not load, never one of the code's own messages. What is
 * drawn is not told a second time; what is not drawn is null.
 */
export function failureOf(failure: unknown, { isDrawn = true } = {}): HttpError | null {
  passOver(failure)
  if (!isDrawn) return null
  if (!(failure instanceof HttpError)) return new HttpError('加载失败，请重试')
  if (untold === failure.message) untold = ''
  return failure
}

export interface UploadOptions {
  filePath: string | Blob
  name?: 'file'
  /** how long the answer may take once the file is sent, in milliseconds */
  timeout?: number
  /** what travels in the address; all further fields travel in the form */
  query?: object
  /** sent in addition to the headers of every request */
  headers?: Record<string, string>
  /** told how far the upload is, from 0 to 100 */
  getTask?: (task: { onProgressUpdate(told: (at: { progress: number }) => void): void }) => void
  [field: string]: unknown
}

/** What every request tells of the device. */
const device: Record<string, string> = {}

/** Header values must be Latin-1: brand names need not be. */
const plain = (value: unknown) => String(value ?? '').replace(/[^ -~]/gu, encodeURIComponent)

/** Tells the server with every request what device it talks to. */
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
  // A phone's push service takes its time: the first requests go without its id.
  device.appcid = plain(await pushClientId())
}

async function exchange<T>(
  method: Request['method'],
  url: string,
  body?: object,
  { headers, ...options }: Partial<Request> = {},
): Promise<Answer<T>> {
  const token = $mStore.accessToken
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
      fail(silence === 'timeout' ? '网络超时，请稍后重试' : '网络连接失败，请检查网络后重试'),
    )
  // An error page of a proxy is no JSON.
  const data = asRecord(response.data) as Partial<Answer<T>>
  const code = int(data.code)
  // The server may report an HTTP status as `code` inside a response with status 200.
  const status = response.status < 400 && code >= 400 && code < 600 ? code : response.status
  if (status === 401) {
    if (!token) return fail('请先登录', status)
    // Several requests may learn of it: only the first ends the sign-in.
    if ($mStore.accessToken === token) {
      $mStore.logout()
      $mHelper.backToLogin()
    }
    return fail(data.message || '登录已过期，请重新登录', status)
  }
  if (!('code' in data)) return fail('服务器开小差了，请稍后再试', status < 400 ? 0 : status)
  if (status >= 400 || code !== 200) return fail(data.message || '请求失败，请重试', status)
  return data as Answer<T>
}

function fail(message: string, status?: number): never {
  throw new HttpError(message, status)
}

async function send<T>(...request: Parameters<typeof exchange>): Promise<Answer<T>> {
  try {
    return await exchange<T>(...request)
  } catch (failure) {
    if (failure instanceof HttpError) tellSoon(failure.message)
    throw failure
  }
}

/** The client of the platform's server. It alone knows the token, the envelope and the failures. */
export const $http = {
  get: <T = unknown>(url: string, fields?: object) => send<T>('GET', withQuery(url, fields)),
  post: <T = unknown>(url: string, body: object = {}) => send<T>('POST', url, body),
  put: <T = unknown>(url: string, body: object = {}) => send<T>('PUT', url, body),
  delete: <T = unknown>(url: string, fields?: object) => send<T>('DELETE', url, fields),

  /** For what nobody has asked for (adverts, recommendations, polls): a failure is not told. */
  quiet: {
    get: <T>(url: string, fields?: object) => exchange<T>('GET', withQuery(url, fields)),
    post: <T>(url: string, body: object = {}) => exchange<T>('POST', url, body),
  },

  /** Sends one file; the answer's `data.url` is its address. */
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
    return send('POST', withQuery(url, query), form, {
      headers,
      timeout: timeout ?? registry.networkTimeout.uploadFile,
      onProgress: (progress) => tell({ progress }),
    })
  },
}

async function readFile(source: string | Blob): Promise<Blob> {
  try {
    const file = typeof source === 'string' ? await (await fetch(source)).blob() : source
    // A file that was moved since it was chosen would look like a broken network.
    await file.slice(0, 1).arrayBuffer()
    return file
  } catch {
    const message = '文件无法读取，请重新选择'
    tellSoon(message)
    return fail(message)
  }
}
