import { uploadImage } from '@/api/member'
import { pickImages } from '@/kit/device/media'
import { $http } from '@/utils'

/** Lets the user pick a picture and uploads it. Returns undefined if none was picked. */
export async function uploadPicture(): Promise<string | undefined> {
  const [picked] = await pickImages({ count: 1, source: 'album' })
  if (!picked) return undefined
  URL.revokeObjectURL(picked.path)
  return (await $http.upload(uploadImage, { filePath: picked.file })).data.url
}
