import type { Ref } from 'vue'
import { useShare } from '@/composables'
import { $mStore } from '@/utils'
import type { DatingShare } from './types'

/** The title, description and picture for sharing a dating page in a browser. */
export const cardOf = ({ share_title = '', share_desc, share_cover }: DatingShare) => ({
  title: share_title,
  summary: share_desc?.slice(0, 300),
  picture: share_cover,
})

/** Shares a dating list under the app's name. Returns the function that opens the share panel. */
export const useListShare = (shareInfo: Ref<DatingShare | undefined>, link: string) =>
  useShare(() => {
    const { app_name_alter = '', share_title } = shareInfo.value ?? {}
    const { appName, appLogo } = $mStore.globalConfig
    return {
      link,
      title: `${appName}${app_name_alter}`,
      summary: share_title,
      picture: appLogo,
      card: shareInfo.value && cardOf(shareInfo.value),
    }
  }).share
