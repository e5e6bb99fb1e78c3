import { toast } from '../dialogs'
import { nativeShell } from './native'
import { systemInfo } from './system'

/** The phone's gallery shows the app's pictures under this name. */
const ALBUM = 'Pomari'

const dataAddress = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })

/** Android lets an app write into an album of its own without asking. */
async function ownAlbum() {
  const { Media } = await import('@capacitor-community/media')
  // It refuses to make an album twice; one that is really missing fails the saving.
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

/** Puts a picture into the phone's album, in a browser among the downloads; false when it failed. */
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
  // In an iPhone's browser the way into the album leads through the system's share sheet.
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
