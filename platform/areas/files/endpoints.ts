/*
 * Accepts picture and video uploads and serves the stored bytes by name. `upload` checks the type
 * and size, then keeps the file in `db.files` under a random name whose ending later decides the
 * content type of the response.
 */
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

async function upload(db: Db, call: Call, allowed: object, limit: number, message: string) {
  const { file } = call.body
  if (typeof file?.arrayBuffer !== 'function') refuse('请选择要上传的文件')
  // The ending comes from the declared type, not from the file's own name: "image/jpeg" gives
  // "jpg".
  const ending = Object.entries(allowed).find(([, type]) => type === file.type)?.[0]
  if (!ending) refuse(message)
  // The size is checked before the bytes are read into memory. A limit of 10e6 shows as 10M.
  if (file.size > limit) refuse(`文件不能超过${limit / 1e6}M`)
  const name = `${randomUUID()}.${ending}`
  db.files.set(name, await file.arrayBuffer())
  return { url: `/api/files/${name}` }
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

  // A size requested after "?" is ignored: the response is always the full picture.
  get('/files/:name', ({ context }) => {
    const name = context.req.param('name') ?? ''
    const bytes = db.files.get(name)
    if (!bytes) refuse('文件不存在', 404)
    // A UUID has no dots, so the part after the first dot is the ending. An upload gets a new name
    // each time, so browsers may keep it for a year.
    return context.body(bytes, 200, {
      'content-type': mediaTypes[name.split('.')[1]],
      'cache-control': 'max-age=31536000, immutable',
    })
  })
}
