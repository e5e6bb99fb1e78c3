/*
 * Picks images or a single video, then uploads them one by one. The files returned by `pickMedia`
 * are meant for `uploadMedia`, which exchanges them for addresses.
 */
import { uploadImage, uploadVideo } from '@/api/member'
import { tooLarge } from '@/components/video-box/size'
import { ownShopId } from '@/features/merchant/merchant'
import { type PickedFile, pickImages, pickVideo } from '@/kit/device/media'
import { $http, $mHelper, passOver } from '@/utils'

export async function pickMedia(kind: 'img' | 'video', count: number): Promise<PickedFile[]> {
  // A cancelled video pick that yields nothing becomes an empty list.
  const picked = kind === 'img' ? await pickImages({ count }) : [(await pickVideo()) ?? []].flat()
  // The upload reads `file`, so the object URLs are released early; `path` cannot be used for a
  // preview afterwards.
  for (const { path } of picked) URL.revokeObjectURL(path)
  const refusal = kind === 'video' && picked.length ? tooLarge(picked[0].size) : ''
  $mHelper.toast(refusal)
  return refusal ? [] : picked
}

/** The addresses in the order of picking. A file that fails was told of, and is left out. */
export async function uploadMedia(kind: 'img' | 'video', picked: PickedFile[]): Promise<string[]> {
  const url = kind === 'img' ? uploadImage : uploadVideo
  const addresses: string[] = []
  // Waiting for each upload keeps the order.
  for (const { file } of picked) {
    const query = { merchant_id: ownShopId.value }
    const answer = await $http.upload(url, { filePath: file, query }).catch(passOver)
    if (answer) addresses.push(answer.data.url)
  }
  return addresses
}
