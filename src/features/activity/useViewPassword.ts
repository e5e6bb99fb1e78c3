import { ref } from 'vue'
import { storage } from '@/kit'
import { $mHelper } from '@/utils'
import type { ActivityCategory } from './types'

const keyOf = ({ id }: ActivityCategory) => `cate_${id}`

/**
 * Returns undefined on sites without HTTPS, where `crypto.subtle` is missing. The password is then
 * asked for each time.
 */
async function digestOf({ id, password }: ActivityCategory) {
  const bytes = await crypto.subtle?.digest(
    'SHA-256',
    new TextEncoder().encode(`${id}:${password}`),
  )
  return bytes && btoa(String.fromCharCode(...new Uint8Array(bytes)))
}

async function isRemembered(category: ActivityCategory) {
  const memo = storage.get(keyOf(category))
  return !!memo && String(category.check_type) === '0' && memo === (await digestOf(category))
}

/** Locks a category that has a password. The device stores only a digest of the password. */
export function useViewPassword() {
  /** undefined until the category has loaded */
  const isLocked = ref<boolean>()
  const isError = ref(false)

  async function lockFor(category: ActivityCategory) {
    if (!category.password) {
      isLocked.value = false
      return
    }
    isLocked.value = !(await isRemembered(category))
    if (!isLocked.value) $mHelper.toast('密码已验证！')
  }

  async function checkPass(category: ActivityCategory, entered: string) {
    isError.value = entered !== String(category.password)
    if (isError.value) return
    const memo = await digestOf(category)
    if (memo) storage.set(keyOf(category), memo)
    isLocked.value = false
  }

  return { isLocked, isError, lockFor, checkPass }
}
