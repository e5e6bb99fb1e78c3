import { useBusy } from '@/composables/useBusy'
import { requireMember } from '@/features/signIn/requireMember'
import { holdTaps } from '@/kit'
import { $http, $mHelper } from '@/utils'

/** Receives one coupon at a time; `received` may load anew what can still be taken. */
export function useReceiving(url: string, received: () => unknown) {
  const { btnLoading, run } = useBusy()
  const receive = (fields: object) =>
    requireMember(() =>
      run(async () => {
        await $http.post(url, fields)
        $mHelper.toast('领取成功')
        // A quick answer comes between the two taps of a double tap.
        holdTaps()
        await received()
      }),
    )
  return { btnLoading, receive }
}
