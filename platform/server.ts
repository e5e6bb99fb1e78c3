import { type Context, Hono } from 'hono'
import { worksFor } from './areas/staff/rules'
import {
  type Answer,
  type Call,
  memberOf,
  Refusal,
  type RouteOptions,
  type Routes,
  refuse,
} from './core'
import type { Db } from './db'

interface Endpoint extends RouteOptions {
  answer: Answer
}

const base = '/api'
/** The maximum size in bytes of a body without an upload. */
const plainLimit = 2e6
/** The bytes allowed for the multipart or JSON envelope around an upload. */
const wrapping = 64e3

/** Creates the HTTP app that serves the endpoints of all areas. */
export function createServer(db: Db) {
  const app = new Hono().basePath(base)
  /** The endpoints by method and path. The one without a `when` comes last. */
  const endpoints = new Map<string, Endpoint[]>()
  const routes: { method: string; path: string }[] = []

  const route =
    (method: string): Routes['get'] =>
    (path, answer, options) => {
      const key = `${method} ${base}${path}`
      let all = endpoints.get(key)
      if (!all) {
        const first: Endpoint[] = []
        all = first
        endpoints.set(key, first)
        routes.push({ method, path: base + path })
        // Registering hundreds of routes is slow, so the router gets only those with a parameter.
        if (path.includes('/:')) app.on(method, path, (context) => respond(db, context, first))
      }
      if (options?.when) all.unshift({ ...options, answer })
      else if (all.every((each) => each.when)) all.push({ ...options, answer })
      else throw new Error(`${key} is answered twice: give one of the endpoints a \`when\``)
    }

  const offer: Routes = {
    db,
    get: route('GET'),
    post: route('POST'),
    put: route('PUT'),
    del: route('DELETE'),
    form(path, answers) {
      if (answers.get) offer.get(path, answers.get)
      if (answers.post) offer.post(path, answers.post)
      if (answers.put) offer.put(path, answers.put)
    },
  }
  for (const area of db.areas) for (const module of area.endpoints ?? []) module(offer)

  app.all('*', (context) =>
    respond(db, context, endpoints.get(`${context.req.method} ${context.req.path}`) ?? []),
  )
  app.onError((error, context) => {
    if (error instanceof Refusal)
      return context.json({ code: error.status, message: error.message, data: null }, error.status)
    console.error(error)
    return context.json({ code: 500, message: '服务器开小差了，请稍后再试', data: null }, 500)
  })
  return { app, routes }
}

async function respond(db: Db, context: Context, endpoints: Endpoint[]) {
  const call = callOf(db, context)
  const { upload, ownProof } = endpoints.find((each) => each.upload) ?? {}
  if (upload && !ownProof) call.me()
  call.body = await readBody(context.req.raw, upload)
  const { answer } =
    endpoints.find(({ when }) => !when || when(call)) ?? refuse('本地平台还没有这个接口', 404)
  const data = await answer(call)
  if (data instanceof Response) return data
  // The real server may let a browser keep its answers, though the next member can ask for the same.
  const headers = { 'cache-control': 'max-age=600' }
  return context.json({ code: 200, message: 'OK', data: data ?? null }, 200, headers)
}

function callOf(db: Db, context: Context): Call {
  const token = context.req.header('x-api-key')
  // An invalid token counts as a visitor, so public endpoints still work with it.
  const viewer = memberOf(db, token)
  const query = context.req.query()
  const me = () => viewer ?? refuse(token ? '登录已过期，请重新登录' : '请先登录', 401)
  return {
    query,
    body: {},
    viewer,
    me,
    mine(rows) {
      const { id } = me()
      return rows.filter((row) => row.member_id === id)
    },
    myShop() {
      const { merchant_id } = me()
      return db.merchants.find(({ id }) => id === merchant_id) ?? refuse('您还不是商家', 403)
    },
    worksFor: (shopId, right) =>
      worksFor(db, me(), Number(shopId), right) ? me() : refuse('您暂无权限', 403),
    page(rows, size = 10) {
      const page = Math.max(1, Number.parseInt(query.page ?? '1', 10) || 1)
      return rows.slice((page - 1) * size, page * size)
    },
    context,
  }
}

async function readBody(request: Request, upload?: number): Promise<Call['body']> {
  const type = request.headers.get('content-type') ?? ''
  const isJson = type.includes('json')
  if (!request.body || !(isJson || type.includes('form'))) return {}
  // In JSON a file is base64, which takes four characters for three bytes.
  const limit = upload ? upload * (isJson ? 4 / 3 : 1) + wrapping : plainLimit
  const tooLarge = () => refuse(upload ? `文件不能超过${upload / 1e6}M` : '提交的内容过多', 413)
  if (Number(request.headers.get('content-length')) > limit) tooLarge()

  const reader = request.body.getReader()
  const parts: Uint8Array[] = []
  let size = 0
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    size += part.value.length
    if (size > limit) tooLarge()
    parts.push(part.value)
  }
  const body = new Response(Buffer.concat(parts), { headers: { 'content-type': type } })
  const fields = isJson
    ? body.json()
    : body.formData().then((form) => Object.fromEntries(form.entries()))
  return (await fields.catch(() => null)) ?? {}
}
