import { ref } from 'vue'
import { versionsIndex } from '@/api/common'
import { nativeShell } from '@/kit/device/native'
import { systemInfo } from '@/kit/device/system'
import { $mConfig } from '@/utils/config'
import { $http } from '@/utils/http'

/** our choice: `title`, `content` and `is_forced`, and that `type` 1 asks for Android's version */
export interface Release {
  id: number
  version: string
  title: string
  content: string
  /** the package's address */
  url: string
  /** 1: the app can't be used without it */
  is_forced?: number | string
}

let asked: Promise<Release | null> | undefined

/**
 * The release to update to, if any. The result is cached until the next start, because several
 * pages offer it. Only the Android app installs packages; a browser always runs the newest version.
 */
export function newerRelease(): Promise<Release | null> {
  asked ??= ask().catch((failure) => {
    asked = undefined
    throw failure
  })
  return asked
}

async function ask(): Promise<Release | null> {
  if (nativeShell !== 'android') return null
  const version = systemInfo().appVersion
  const { data } = await $http.get<Release | null>(versionsIndex, {
    type: 1,
    version,
    cate_name: 'QuonShop',
  })
  return data?.id ? data : null
}

/** True once the user has declined the update. It is reset at the next start. */
export const declined = ref(false)

/** Only packages served over HTTPS from the platform's own hosts are accepted. */
export function isOurPackage(url: string): boolean {
  const hosts = [$mConfig.baseUrl, $mConfig.hostUrl].map((own) => new URL(own).host)
  return hosts.some((host) => url.startsWith(`https://${host}/`))
}
