/*
 * Plays both sides of a direct upload. A signed-in member first gets a token and a path, then
 * posts the file with that token under a key that begins with the path, and the file can be read
 * back by its key. `db.storeGrants` links the first two steps and `db.storedObjects` the last two.
 */
import { randomBytes } from 'node:crypto'
import { uploadDirectly } from '../../../src/api/member'
import { type Module, now, refuse, text } from '../../core'
import { mediaTypes, videoLimit } from '../files/endpoints'

/**
 * In seconds. A token can be used for several files during this hour.
 */
const grantLife = 3600

/** Stands in for the object store, which does not know members and checks only the upload token. */
export const objectStoreModule: Module = ({ db, get, post }) => {
  get(uploadDirectly, (call) => {
    // The closing underscore separates members: "member1_" is no prefix of "member12_a.jpg".
    const path = `member${call.me().id}_`
    const token = randomBytes(18).toString('base64url')
    db.storeGrants.set(token, { path, expires_at: now() + grantLife })
    return { config: { token }, path }
  })

  post(
    '/local/store',
    ({ body: { token, key: sent, file }, context }) => {
      const [grant, key] = [db.storeGrants.get(text(token)), text(sent)]
      if (!grant || grant.expires_at <= now()) refuse('上传凭证无效', 401)
      // Letters, digits, underscores and dots are allowed, so a key cannot contain a slash and
      // fits the single `:key` segment of the route below.
      if (!key.startsWith(grant.path) || !/^[\w.]+$/.test(key)) refuse('文件名不正确', 403)
      // A stored file is never overwritten by a later upload.
      if (db.storedObjects.has(key)) refuse('文件已存在', 409)
      if (!Object.values(mediaTypes).includes(file?.type)) refuse('请上传图片或视频')
      db.storedObjects.set(key, file)
      return context.json({ key })
    },
    { upload: videoLimit, ownProof: true },
  )

  get('/local/store/:key', async ({ context }) => {
    const file = db.storedObjects.get(context.req.param('key') ?? '') ?? refuse('文件不存在', 404)
    return context.body(await file.arrayBuffer(), 200, { 'content-type': file.type })
  })
}
