import axios, { type AxiosProgressEvent, type AxiosRequestConfig } from 'axios'
import { withQuery } from '@/kit'
import { pushClientId } from '@/kit/device/push'
import { systemInfo } from '@/kit/device/system'
import { registry } from '@/pages'
import { $mConfig } from './config'
import { $mHelper } from './helper'
import { $mStore } from './store'

/** Every server call answers one of these; pages read only `data`. */
// biome-ignore lint/suspicious/noExplicitAny: callers that know the payload name its type
export interface Answer<T = any> {
  code: number
  message: string
  data: T
}

/** What a visitor is told whose call needs a member; `<page-state>` then offers to sign in. */
export const SIGN_IN_FIRST = '请先登录'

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
}

export interface UploadOptions {
  filePath: string | Blob
  name?: 'file'
  /** told how far the upload is, from 0 to 100 */
  getTask?: (task: { onProgressUpdate(told: (at: { progress: number }) => void): void }) => void
  [field: string]: unknown
}

const client = axios.create({
  baseURL: $mConfig.baseUrl,
  timeout: registry.networkTimeout.request,
  // The answer is judged below: an error page of a proxy is no JSON.
  validateStatus: () => true,
})

/** Header values must be Latin-1: brand names need not be. */
const plain = (value: unknown) => encodeURI(String(value ?? ''))

/** Tells the server with every request what device it talks to. */
export async function setDeviceHeaders() {
  const info = systemInfo()
  const headers = client.defaults.headers.common
  Object.assign(headers, {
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
  headers.appcid = plain(await pushClientId())
}

async function send<T>(config: AxiosRequestConfig): Promise<Answer<T>> {
  const token = $mStore.accessToken
  if (token) config.headers = { ...config.headers, 'x-api-key': token }
  const { status, data } = await client.request(config).catch((error) => {
    const late = error.code === 'ECONNABORTED' || error.code === 'ETIMEDOUT'
    return fail(late ? '网络超时，请稍后重试' : '网络连接失败，请检查网络后重试')
  })
  if (status === 401) {
    if (!token) return fail(SIGN_IN_FIRST, status)
    // Several requests may learn of it: only the first ends the sign-in.
    if ($mStore.accessToken === token) {
      $mStore.logout()
      $mHelper.backToLogin()
    }
    return fail(data?.message || '登录已过期，请重新登录', status)
  }
  if (typeof data !== 'object' || data === null || !('code' in data))
    return fail('服务器开小差了，请稍后再试', status)
  if (status >= 400 || data.code !== 200) return fail(data.message || '请求失败，请重试', status)
  return data
}

function fail(message: string, status?: number): never {
  $mHelper.toast(message)
  throw new HttpError(message, status)
}

/** The client of the platform's server. It alone knows the token, the envelope and the failures. */
export const $http = {
  // biome-ignore-start lint/suspicious/noExplicitAny: callers that know the payload name its type
  get: <T = any>(url: string, fields?: object) => send<T>({ url: withQuery(url, fields) }),
  post: <T = any>(url: string, body: object = {}) => send<T>({ method: 'post', url, data: body }),
  put: <T = any>(url: string, body: object = {}) => send<T>({ method: 'put', url, data: body }),
  delete: <T = any>(url: string, fields?: object) =>
    send<T>({ method: 'delete', url, data: fields }),
  // biome-ignore-end lint/suspicious/noExplicitAny: see above

  /** Sends one file; the answer's `data.url` is its address. */
  async upload(url: string, options: UploadOptions): Promise<Answer<{ url: string }>> {
    const { filePath, name = 'file', getTask, ...fields } = options
    const form = new FormData()
    for (const [field, value] of Object.entries(fields)) form.append(field, String(value))
    form.append(name, typeof filePath === 'string' ? await readFile(filePath) : filePath)
    let tell = (_: { progress: number }) => {}
    getTask?.({
      onProgressUpdate(told) {
        tell = told
      },
    })
    return send({
      method: 'post',
      url,
      data: form,
      timeout: registry.networkTimeout.uploadFile,
      onUploadProgress: ({ loaded, total }: AxiosProgressEvent) =>
        tell({ progress: total ? Math.round((loaded / total) * 100) : 0 }),
    })
  },
}

const readFile = async (path: string) => (await fetch(path)).blob()
