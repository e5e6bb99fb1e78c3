import { uploadDirectly } from '@/api/member'
import type { Uploader } from '@/composables/usePictures'
import { registry } from '@/pages'
import { $http, $mConfig, $mHelper, asRecord, HttpError, passOver } from '@/utils'
import { transport } from '@/utils/transport'

/** The platform's leave to store files whose keys begin with `path`. */
interface Grant {
  config?: { token?: string }
  path?: string
}

/** Sends files past the platform, straight to the object store: it never sees the member's token. */
export function openObjectStore() {
  const getConfig = () =>
    $http.quiet
      .get<Grant>(uploadDirectly, { simplify: 1, type: 'images' })
      .then(({ data }) => data, passOver)
  let grant: Promise<Grant | undefined> | undefined = getConfig()

  /** The files of one choice are named in the same moment. */
  const names = new Set<string>()
  function newName(): string {
    const name = `imgDu_${Date.now()}_${Math.round(899 * Math.random() + 100)}`
    if (names.has(name)) return newName()
    names.add(name)
    return name
  }

  async function store(file: File, ending: string, onProgress: (percent: number) => void) {
    grant ??= getConfig()
    const { config, path = '' } = (await grant) ?? {}
    if (!config?.token || !$mConfig.storeUploadUrl) return undefined
    const body = new FormData()
    body.append('key', path + newName() + ending)
    body.append('token', config.token)
    body.append('file', file)
    const timeout = registry.networkTimeout.uploadFile
    const answer = await transport
      .send({
        method: 'POST',
        url: $mConfig.storeUploadUrl,
        headers: {},
        body,
        timeout,
        onProgress,
      })
      .catch(() => undefined)
    return asRecord<{ key?: string }>(answer?.data).key
  }

  const uploader =
    (ending: string): Uploader =>
    async (file, onProgress) => {
      const key = await store(file, ending, onProgress)
      if (key) return `${$mConfig.storeUrl}/${key}`
      // The leave may have run out, or never have come: the next try asks again.
      grant = undefined
      $mHelper.toast('网络错误')
      throw new HttpError('网络错误')
    }

  return { handleUploadFile: uploader('.jpg'), handleUploadVideo: uploader('') }
}
