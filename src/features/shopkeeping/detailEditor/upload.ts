/*
 * Lets the shop's owner pick media and then uploads it in a separate step. `pickMedia` gives an
 * empty list for a refused video, and `uploadMedia` returns only addresses, so its result can be
 * shorter than its input.
 */
import { uploadImage } from '@/api/member'
import { tooLarge } from '@/components/video-box/size'
import { videoUploader } from '@/components/video-box/upload'
import { uploadTo } from '@/composables/usePictures'
import { type PickedFile, pickImages, pickVideo } from '@/kit/device/media'
import { $mHelper, passOver } from '@/utils'
import { ownShopId } from '../merchant'

export async function pickMedia(kind: 'img' | 'video', count: number): Promise<PickedFile[]> {
  // Wrapping and flattening turns one video into a list of one, and no video into an empty list.
  const picked = kind === 'img' ? await pickImages({ count }) : [(await pickVideo()) ?? []].flat()
  // Uploading needs only `file`, so the previews' memory is freed and `path` can no longer be
  // displayed.
  for (const { path } of picked) URL.revokeObjectURL(path)
  const refusal = kind === 'video' && picked.length ? tooLarge(picked[0].size) : ''
  $mHelper.toast(refusal)
  return refusal ? [] : picked
}

/**
 * Uploads files and returns their URLs in the order in which they were picked. Failed files are
 * left out, after an error message.
 */
export async function uploadMedia(kind: 'img' | 'video', picked: PickedFile[]): Promise<string[]> {
  const options = { query: { merchant_id: ownShopId.value } }
  const upload = kind === 'img' ? uploadTo(uploadImage, options) : videoUploader(options)
  const addresses: string[] = []
  for (const { file } of picked) {
    const address = await upload(file, () => {}).catch(passOver)
    if (address) addresses.push(address)
  }
  return addresses
}
