import { toast } from '../dialogs'
import { holdTaps } from '../taps'
import { openLayer } from './layer'
import { nativeShell } from './native'

export interface PickedFile {
  /** An object URL for previews. It is valid until it is revoked or the app is closed. */
  path: string
  file: File
  size: number
  name: string
}

const picked = (file: File): PickedFile => ({
  path: URL.createObjectURL(file),
  file,
  size: file.size,
  name: file.name,
})

/** A second tap within this time still belongs to the one that opened the picker: milliseconds. */
const DOUBLE_TAP = 1000
/** iPhones close the picker first, and need up to this long to prepare its files: milliseconds. */
const HANDOVER = 10_000

/** Opens the system's file picker. Resolves to an empty list if the user cancels. */
function browse(accept: string, several: boolean, camera = false): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = several
    input.hidden = true
    if (camera) input.capture = 'environment'
    const finish = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = finish
    input.oncancel = finish
    // Older browsers fire no cancel event, but a touch on the page means that the picker has
    // closed. Its files may still come.
    const touched = () => setTimeout(finish, HANDOVER)
    setTimeout(
      () => addEventListener('pointerdown', touched, { once: true, capture: true }),
      DOUBLE_TAP,
    )
    document.body.append(input)
    input.click()
    holdTaps(DOUBLE_TAP)
  })
}

const PROBLEMS: Record<string, string> = {
  'OS-PLUG-CAMR-0003': '没有相机权限，请在系统设置中允许',
  'OS-PLUG-CAMR-0005': '没有相册权限，请在系统设置中允许',
  'OS-PLUG-CAMR-0007': '这台设备没有可用的相机',
}
const CANCELLED = ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0020']

/** Opens the native camera or gallery. The gallery enforces `count` itself. */
async function askShell(count: number, camera: boolean): Promise<File[]> {
  const { Camera } = await import('@capacitor/camera')
  try {
    const results = camera
      ? [await Camera.takePhoto({ quality: 95 })]
      : (await Camera.chooseFromGallery({ allowMultipleSelection: count > 1, limit: count }))
          .results
    return await Promise.all(
      results.map(async ({ webPath = '' }, index) => {
        const blob = await (await fetch(webPath)).blob()
        return new File([blob], `${Date.now()}-${index}.jpg`, { type: blob.type || 'image/jpeg' })
      }),
    )
  } catch (error) {
    const { code = '' } = error as { code?: string }
    if (!CANCELLED.includes(code)) toast(PROBLEMS[code] ?? '图片没有打开，请重试')
    return []
  }
}

/** A browser's file picker offers the camera itself, so only the native shell has to ask. */
async function askSource() {
  if (!nativeShell) return 'album'
  return openLayer<'album' | 'camera'>(() => import('./SourceSheet.vue'), {}, true)
}

/**
 * Lets the user pick up to `count` pictures or take one. They keep the order of picking and are
 * compressed unless `original` is set. The list is empty if the user cancels.
 */
export async function pickImages(options: {
  count: number
  source?: 'album' | 'camera'
  original?: boolean
}): Promise<PickedFile[]> {
  const { count, source = await askSource(), original } = options
  if (count < 1 || !source) return []
  const camera = source === 'camera'
  const all = await (nativeShell
    ? askShell(count, camera)
    : browse('image/*', count > 1 && !camera, camera))
  if (all.length > count) toast(`最多选择${count}张图片`)
  const files: File[] = []
  // Compress one at a time, because nine large photos at once can exhaust a small phone's memory.
  for (const file of all.slice(0, count)) {
    try {
      files.push(original ? file : await compress(file))
    } catch {
      toast(`${file.name} 不是可用的图片`)
    }
  }
  return files.map(picked)
}

/** Lets the user pick a video. Resolves to null if they cancel. */
export async function pickVideo(): Promise<PickedFile | null> {
  // The native shell uses the file picker too, because its file does not have to be read into
  // memory.
  const [file] = await browse('video/*', false)
  return file ? picked(file) : null
}

/** Lets the user pick a text or HTML file. Resolves to undefined if they cancel. */
export async function pickTextFile(): Promise<File | undefined> {
  const [file] = await browse('.txt,.html', false)
  return file
}

async function loadImage(source: string | Blob): Promise<HTMLImageElement> {
  const image = new Image()
  const url = typeof source === 'string' ? source : URL.createObjectURL(source)
  image.src = url
  try {
    await image.decode()
  } finally {
    if (url !== source) URL.revokeObjectURL(url)
  }
  return image
}

export async function imageInfo(source: string | Blob): Promise<{ width: number; height: number }> {
  const { naturalWidth: width, naturalHeight: height } = await loadImage(source)
  return { width, height }
}

/** Re-encodes a picture as a JPEG whose longer side is at most `longestSide` pixels. */
export async function compress(file: File, longestSide = 1600): Promise<File> {
  const image = await loadImage(file)
  // A canvas would keep only the first frame of an animated GIF.
  if (file.type === 'image/gif') return file
  const { naturalWidth, naturalHeight } = image
  const scale = Math.min(1, longestSide / Math.max(naturalWidth, naturalHeight))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(naturalWidth * scale)
  canvas.height = Math.round(naturalHeight * scale)
  const context = canvas.getContext('2d') as CanvasRenderingContext2D
  // JPEG has no transparency, so transparent areas would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.8))
  if (!blob) throw new Error('The picture is too large for a canvas')
  const name = file.name.replace(/\.\w+$/, '')
  return new File([blob], `${name}.jpg`, { type: 'image/jpeg' })
}
