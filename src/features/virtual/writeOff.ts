import { productVirtualVerificationVerify } from '@/api/member'
import { useResendGuard } from '@/composables/useResendGuard'
import { $mHelper } from '@/utils/helper'
import { $http, passOver } from '@/utils/http'

const sending = new Set<string>()

/**
 * Writes off a scanned code and tells whether it succeeded. Each request spends one of its uses, so a
 * code that is scanned again before the response is not sent again.
 */
export async function writeOff(code: string) {
  if (sending.has(code)) {
    $mHelper.toast('正在核销，请稍候')
    return false
  }
  sending.add(code)
  // The code is scanned on many pages, and again after a restart.
  const guard = useResendGuard({ draftKey: `writeOff ${code}` })
  const send = () => $http.post(productVirtualVerificationVerify, { code })
  const answer = await guard(send).catch(passOver)
  sending.delete(code)
  return !!answer
}
