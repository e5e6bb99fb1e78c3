/*
 * Fetches the poster's settings and the referral data, builds one link from both, and paints a
 * poster that carries this link as a QR code. Loading fills `invitation`, and a watcher on its
 * record then draws the picture, so each new record starts a new drawing.
 */
import { ref, watch } from 'vue'
import { distributionPosterIndex, memberQrCode } from '@/api/promoter'
import { useRecord } from '@/composables'
import { useQuery } from '@/kit'
import { qrImage } from '@/kit/device/qr'
import { $http, $mHelper, $mStore, asRecord } from '@/utils'
import { answerWith } from '@/utils/http'
import { siteLink } from '@/utils/links'
import { settingsReady } from '@/utils/settings'
import { drawPoster } from './draw'
import { layoutPoster, type Poster, type Referral, referralRoute } from './layout'

interface PosterAnswer {
  poster?: Poster
  miniProgramUrl?: string
  share?: { title?: string; desc?: string; logo?: string } | null
}

/** The member's referral link, and the poster with its QR code. */
export function usePoster() {
  const query = useQuery<{ mode: string }>()
  const invitation = useRecord({
    async load() {
      const { data } = await $http.get<PosterAnswer>(distributionPosterIndex, query)
      const { data: referral } = await $http.get<Referral>(memberQrCode, query)
      const poster = asRecord<Poster>(data.poster)
      // The site's logo may be painted into the picture.
      await settingsReady
      const link = siteLink(referralRoute(poster, referral, query.mode))
      return answerWith({ ...data, poster, link })
    },
  })

  const picture = ref('')
  const hasFailed = ref(false)
  watch(invitation.record, async (drawn) => {
    hasFailed.value = false
    if (!drawn) return
    const layout = layoutPoster(drawn.poster, {
      qrCode: qrImage(drawn.link),
      miniProgramUrl: drawn.miniProgramUrl,
      appLogo: $mStore.globalConfig.appLogo,
    })
    const result = await drawPoster(layout).catch($mHelper.log)
    // Drawing waits for pictures to load, and a newer record may arrive meanwhile. That record's
    // own run sets the picture and the flag, so this outdated result is dropped.
    if (drawn !== invitation.record.value) return
    // A failed drawing leaves the previous picture in `picture`, so a filled `picture` does not
    // prove success; `hasFailed` tells the two apart.
    hasFailed.value = !result
    if (result) picture.value = result
    else $mHelper.toast('海报生成失败')
  })

  return { invitation, picture, hasFailed }
}
