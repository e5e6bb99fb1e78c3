import { uploadVideo } from '@/api/member'
import { type Uploader, uploadTo } from '@/composables/usePictures'
import { $mStore } from '@/utils/store'

/** How long the server may need to process an uploaded video, in milliseconds. */
export const READY_AFTER = 99_999

/** The video endpoint also takes the token as `Authorization`. */
export const videoUploader = (options?: object): Uploader =>
  uploadTo(uploadVideo, {
    ...options,
    timeout: READY_AFTER,
    headers: { Authorization: $mStore.accessToken ?? '' },
  })
