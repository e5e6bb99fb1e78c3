import { computed, onUnmounted, type Ref, reactive, ref, watch } from 'vue'
import { uploadImage } from '@/api/member'
import { holdTaps } from '@/kit'
import { type PickedFile, pickImages } from '@/kit/device/media'
import { $mHelper } from '@/utils/helper'
import { $http } from '@/utils/http'
import { asList, readJson } from '@/utils/values'
import { joinForm } from './useSaving'

/** A picture that is uploading, has been uploaded or has failed. */
export interface Picture {
  /** The URL on the server. It is empty until the upload has finished. */
  url: string
  /** The local file, if the picture was picked on this page. */
  picked?: PickedFile
  progress: number
  failed: boolean
}

/** Reads a list of picture URLs, which the server sends as an array or as JSON text. */
export const readPictures = (value: unknown) => asList<string>(readJson(value, []))

/** Uploads a file and resolves to its URL. It shows its own toast when it fails. */
export type Uploader = (file: File, onProgress: (percent: number) => void) => Promise<string>

/** An uploader for one of the platform's endpoints. */
export const uploadTo =
  (url: string, options?: object): Uploader =>
  async (filePath, onProgress) => {
    const { data } = await $http.upload(url, {
      ...options,
      filePath,
      getTask: (task) => task.onProgressUpdate(({ progress }) => onProgress(progress)),
    })
    return data.url
  }

export interface PicturesOptions {
  max: () => number
  /** The most that can be picked at once. If set, the picker is also limited to the free places. */
  pick?: number
  /** Extra form fields for each upload, such as `merchant_id`. */
  fields?: () => object
  /** Forces the album or the camera. Without it the user chooses. */
  source?: 'album' | 'camera'
  /** Replaces the default upload to the platform. */
  upload?: Uploader
  /** Called with every new list, even after the page has been unmounted. */
  onChange?: (addresses: string[]) => void
}

/**
 * Picks and uploads the pictures of a list of URLs. Uploads run in parallel, but the list keeps the
 * order of picking. A `useEditForm` form waits for them automatically; any other caller must wait
 * until `busy` is false before it saves.
 */
export function usePictures(addresses: Ref<string[]>, options: PicturesOptions) {
  const { max, pick, fields, source } = options
  const pictures = ref<Picture[]>([])
  const stored = () => pictures.value.map(({ url }) => url).filter(Boolean)
  /**
   * How many pickers are open or preparing their files. Some browsers don't tell that one was closed
   * without a choice, so another can be opened meanwhile.
   */
  const choosing = ref(0)
  const busy = computed(
    () => !!choosing.value || pictures.value.some(({ url, failed }) => !url && !failed),
  )

  watch(
    addresses,
    (list) => {
      // When a record loads late, its pictures go before those that are still uploading.
      if (String(list) === String(stored())) return
      const waiting = pictures.value.filter(({ url }) => !url)
      const known = asList<string>(list).map((url) => ({ url, progress: 100, failed: false }))
      pictures.value = [...known, ...waiting]
    },
    { immediate: true },
  )

  function publish() {
    addresses.value = stored()
    options.onChange?.(stored())
  }

  async function send(picture: Picture) {
    picture.failed = false
    picture.progress = 0
    try {
      const upload = options.upload ?? uploadTo(uploadImage, fields?.())
      picture.url = await upload((picture.picked as PickedFile).file, (percent) => {
        picture.progress = percent
      })
      publish()
    } catch {
      picture.failed = true
    }
  }

  /** Opens the picker. A selection that exceeds `max` is rejected as a whole. */
  async function add() {
    let added: Picture[] = []
    choosing.value++
    try {
      const count = pick ? Math.min(pick, max() - pictures.value.length) : max()
      const chosen = await pickImages({ count, source })
      if (pictures.value.length + chosen.length > max()) {
        $mHelper.toast(`不要贪心哦，最多只可上传${max()}张照片`)
        chosen.forEach(forget)
      } else {
        added = chosen.map((picked) => reactive({ url: '', picked, progress: 0, failed: false }))
        pictures.value.push(...added)
      }
    } finally {
      choosing.value--
    }
    await Promise.all(added.map(send))
  }

  function remove(picture: Picture) {
    holdTaps()
    pictures.value = pictures.value.filter((each) => each !== picture)
    if (picture.picked) forget(picture.picked)
    publish()
  }

  /** Waits for running uploads. If one failed, it shows a toast and returns false to stop the save. */
  async function arrived() {
    while (busy.value)
      await new Promise((resolve) => watch(busy, resolve, { once: true, flush: 'sync' }))
    const all = pictures.value.every(({ url }) => url)
    if (!all) $mHelper.toast('有图片没有上传成功，请重新上传或删除')
    return all
  }
  joinForm(arrived)

  const forget = ({ path }: PickedFile) => URL.revokeObjectURL(path)
  onUnmounted(() => {
    for (const { picked } of pictures.value) if (picked) forget(picked)
  })

  return { pictures, choosing, busy, add, remove, retry: send }
}
