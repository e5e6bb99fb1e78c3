import { randomUUID } from 'node:crypto'
import * as api from '../../../src/api/member'
import { type Call, type Module, refuse } from '../../core'
import type { Db } from '../../db'

/** The accepted file types, by extension. */
const images = { jpg: 'image/jpeg', png: 'image/png', gif: 'image/gif', webp: 'image/webp' }
const videos = { mp4: 'video/mp4', mov: 'video/quicktime', webm: 'video/webm' }
export const mediaTypes: Record<string, string> = { ...images, ...videos }

const imageLimit = 10e6
export const videoLimit = 45e6

function store(db: Db, ending: string, bytes: ArrayBuffer) {
  const name = `${randomUUID()}.${ending}`
  db.files.set(name, bytes)
  return { url: `/api/files/${name}` }
}

async function upload(db: Db, call: Call, allowed: object, limit: number, message: string) {
  const { file } = call.body
  if (typeof file?.arrayBuffer !== 'function') refuse('请选择要上传的文件')
  const ending = Object.entries(allowed).find(([, type]) => type === file.type)?.[0]
  if (!ending) refuse(message)
  if (file.size > limit) refuse(`文件不能超过${limit / 1e6}M`)
  return store(db, ending, await file.arrayBuffer())
}

export const filesModule: Module = ({ db, get, post }) => {
  post(
    api.uploadImage,
    (call) => upload(db, call, images, imageLimit, '请上传 jpg、png、gif 或 webp 图片'),
    { upload: imageLimit },
  )
  post(
    api.uploadVideo,
    (call) => upload(db, call, videos, videoLimit, '请上传 mp4、mov 或 webm 视频'),
    { upload: videoLimit },
  )

  post(
    api.uploadCrop,
    (call) => {
      const ending = String(call.body.extend ?? 'png')
      const bytes = Buffer.from(String(call.body.image ?? ''), 'base64')
      if (!Object.keys(images).includes(ending) || !bytes.length) refuse('图片内容不正确')
      if (bytes.length > imageLimit) refuse(`文件不能超过${imageLimit / 1e6}M`)
      return store(db, ending, new Uint8Array(bytes).buffer)
    },
    { upload: imageLimit },
  )

  // A size requested after "?" is ignored: the response is always the full picture.
  get('/files/:name', ({ context }) => {
    const name = context.req.param('name') ?? ''
    const bytes = db.files.get(name)
    if (!bytes) refuse('文件不存在', 404)
    return context.body(bytes, 200, {
      'content-type': mediaTypes[name.split('.')[1]],
      'cache-control': 'max-age=31536000, immutable',
    })
  })
}
