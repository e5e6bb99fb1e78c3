import { useBusy } from '@/composables/useBusy'
import { useResendGuard } from '@/composables/useResendGuard'
import { requireMember } from '@/features/signIn/requireMember'
import { holdTaps } from '@/kit'
import { $http, $mHelper } from '@/utils'

/** Claims coupons, one at a time. After a claim it calls `received` and then `reload`. */
export function useReceiving(url: string, reload: () => unknown, received?: () => unknown) {
  const { btnLoading, run } = useBusy()
  const guard = useResendGuard({ reload, draftKey: url, showsStored: true })
  const receive = (fields: object) =>
    requireMember(() =>
      run(async () => {
        await guard(() => $http.post(url, fields), JSON.stringify(fields))
        $mHelper.toast('领取成功')
        // The response may arrive between the two taps of a double tap.
        holdTaps()
        received?.()
        await reload()
      }),
    )
  return { btnLoading, receive }
}
