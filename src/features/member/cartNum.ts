import { cartItemCount } from '@/api/shop'
import { $http, $mStore, passOver } from '@/utils'

/** Updates the cart's badge on the tab bar. */
export async function refreshCartNum() {
  const { accessToken } = $mStore
  try {
    const { data } = await $http.quiet.get(cartItemCount)
    // Ignore the response if the member has changed since.
    if (accessToken === $mStore.accessToken) $mStore.setCartNum(data)
  } catch (failure) {
    // Keep the last count.
    passOver(failure)
  }
}
