import { uploadDirectly } from '@/api/member'
import type { Uploader } from '@/composables/usePictures'
import { registry } from '@/pages'
import { $http, $mConfig, asRecord, failWithToast, passOver } from '@/utils'
import { transport } from '@/utils/transport'

/** The upload token, which is valid for files whose keys begin with `path`. */
interface Grant {
  config?: { token?: string }
  path?: string
}

/** Uploads files directly to the object store. These requests do not carry the member's token. */
export function openObjectStore() {
  const getConfig = () =>
    $http.quiet
      .get<Grant>(uploadDirectly, { simplify: 1, type: 'images' })
      .then(({ data }) => data, passOver)
  let grant: Promise<Grant | undefined> | undefined = getConfig()

  /** Files that are picked together get the same timestamp, so their random parts must differ. */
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
      // The upload token may be missing or expired, so the next upload requests a new one.
      grant = undefined
      return failWithToast('网络错误')
    }

  return { handleUploadFile: uploader('.jpg'), handleUploadVideo: uploader('') }
}
