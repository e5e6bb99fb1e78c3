import { uploadImage } from '@/api/member'
import type { useBusy } from '@/composables'
import { pickImages } from '@/kit/device/media'
import { $http } from '@/utils'

/**
 * Lets the user pick a picture and uploads it. Returns undefined if none was picked. Only the upload
 * keeps the button busy, because some browsers tell late that a picker was closed without a choice.
 */
export async function uploadPicture({
  btnLoading,
  run,
}: ReturnType<typeof useBusy>): Promise<string | undefined> {
  if (btnLoading.value) return undefined
  const [picked] = await pickImages({ count: 1, source: 'album' })
  if (!picked) return undefined
  URL.revokeObjectURL(picked.path)
  return run(async () => (await $http.upload(uploadImage, { filePath: picked.file })).data.url)
}
