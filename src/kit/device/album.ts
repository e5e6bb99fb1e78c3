import { toast } from '../dialogs'
import { nativeShell } from './native'
import { systemInfo } from './system'

/** The name of the app's album in the phone's gallery. */
const ALBUM = 'Pomari'

const dataAddress = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })

/** On Android an app needs no permission to write to its own album. */
async function ownAlbum() {
  const { Media } = await import('@capacitor-community/media')
  // This fails if the album exists. If it fails for another reason, the save reports the error.
  await Media.createAlbum({ name: ALBUM }).catch(() => {})
  return `${(await Media.getAlbumsPath()).path}/${ALBUM}`
}

async function saveInShell(file: File): Promise<boolean> {
  try {
    const { Media } = await import('@capacitor-community/media')
    const albumIdentifier = nativeShell === 'android' ? await ownAlbum() : undefined
    await Media.savePhoto({ path: await dataAddress(file), albumIdentifier })
    return true
  } catch (error) {
    const isRefused = (error as { code?: string }).code === 'accessDenied'
    toast(isRefused ? '没有相册权限，请在系统设置中允许' : '图片没有保存，请重试')
    return false
  }
}

/** Saves a picture to the album, or downloads it in a browser. Resolves to false on failure. */
export async function saveImage(source: string | Blob): Promise<boolean> {
  let blob: Blob
  try {
    blob = typeof source === 'string' ? await (await fetch(source)).blob() : source
    if (!blob.type.startsWith('image/')) throw new Error('Not a picture')
  } catch {
    toast('图片下载失败，请稍后重试')
    return false
  }
  const type = blob.type.replace(/^image\/|\+.*/g, '')
  const file = new File([blob], `${Date.now()}.${type}`, { type: blob.type })
  if (nativeShell) return saveInShell(file)
  // A browser on iOS can save to the album only through the share sheet.
  if (systemInfo().platform === 'ios' && navigator.canShare?.({ files: [file] })) {
    return navigator.share({ files: [file] }).then(
      () => true,
      () => false,
    )
  }
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  return true
}
