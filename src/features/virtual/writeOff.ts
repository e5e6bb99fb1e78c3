import { productVirtualVerificationVerify } from '@/api/member'
import { useResendGuard } from '@/composables/useResendGuard'
import { $http, passOver } from '@/utils/http'

let guard: ReturnType<typeof useResendGuard> | undefined

/** Writes off a scanned code and tells whether it succeeded. Each request spends one of its uses. */
export async function writeOff(code: string) {
  guard ??= useResendGuard()
  const send = () => $http.post(productVirtualVerificationVerify, { code })
  return !!(await guard(send, code).catch(passOver))
}
