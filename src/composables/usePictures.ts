import { computed, onUnmounted, type Ref, reactive, ref, watch } from 'vue'
import { uploadImage } from '@/api/member'
import { holdTaps } from '@/kit'
import { type PickedFile, pickImages } from '@/kit/device/media'
import { $mHelper } from '@/utils/helper'
import { $http } from '@/utils/http'
import { asList, readJson } from '@/utils/values'
import { joinForm } from './useSaving'

/** A picture of a set: on its way, stored, or refused. */
export interface Picture {
  /** its address on the server, once it is there */
  url: string
  /** the chosen file, as long as it isn't there */
  picked?: PickedFile
  progress: number
  failed: boolean
}

/** The addresses of a picture set, which the server sends as a list or as its JSON text. */
export const readPictures = (value: unknown) => asList<string>(readJson(value, []))

/** Sends a file and answers its address; a failure has been told. */
export type Uploader = (file: File, onProgress: (percent: number) => void) => Promise<string>

/** Sends to one of the platform's endpoints. */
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
  /** how many are chosen at once; then never more than fit */
  pick?: number
  /** further form fields of each upload, such as `merchant_id` */
  fields?: () => object
  /** where they must come from; else the user is asked */
  source?: 'album' | 'camera'
  /** where they go, if not to the platform */
  upload?: Uploader
  /** hears every new list, also when the page is gone */
  onChange?: (addresses: string[]) => void
}

/**
 * The pictures behind a list of addresses. They are sent side by side, but the list keeps the order
 * in which they were chosen. A form of `useEditForm` waits for them by itself; who saves the list in
 * another way waits until `busy` is over.
 */
export function usePictures(addresses: Ref<string[]>, options: PicturesOptions) {
  const { max, pick, fields, source } = options
  const pictures = ref<Picture[]>([])
  const stored = () => pictures.value.map(({ url }) => url).filter(Boolean)
  /** the chooser is open, or its files are made small enough to send */
  const choosing = ref(false)
  const busy = computed(
    () => choosing.value || pictures.value.some(({ url, failed }) => !url && !failed),
  )

  watch(
    addresses,
    (list) => {
      // A record that arrives late brings its own pictures; what was chosen meanwhile follows them.
      if (String(list) === String(stored())) return
      const waiting = pictures.value.filter(({ url }) => !url)
      const known = list.map((url) => ({ url, progress: 100, failed: false }))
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

  /** Lets the user choose; a choice that is too large is refused whole. */
  async function add() {
    let added: Picture[] = []
    choosing.value = true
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
      choosing.value = false
    }
    await Promise.all(added.map(send))
  }

  function remove(picture: Picture) {
    holdTaps()
    pictures.value = pictures.value.filter((each) => each !== picture)
    if (picture.picked) forget(picture.picked)
    publish()
  }

  /** Waits for what is on its way. A picture that didn't arrive is told: it must not get lost. */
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
