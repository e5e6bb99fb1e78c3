import { cartItemCount } from '@/api/shop'
import { $http, $mStore } from '@/utils'

/** Shows on the tab bar how much the cart holds now. */
export async function refreshCartNum() {
  const { accessToken } = $mStore
  try {
    const { data } = await $http.get(cartItemCount)
    // Somebody else may have signed in, or nobody.
    if (accessToken === $mStore.accessToken) $mStore.setCartNum(data)
  } catch {
    // The user was told; the last count stays.
  }
}
