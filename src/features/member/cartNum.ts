import { cartItemCount } from '@/api/shop'
import { $http, $mStore, passOver } from '@/utils'

/** Shows on the tab bar how much the cart holds now. */
export async function refreshCartNum() {
  const { accessToken } = $mStore
  try {
    const { data } = await $http.quiet.get(cartItemCount)
    // Somebody else may have signed in, or nobody.
    if (accessToken === $mStore.accessToken) $mStore.setCartNum(data)
  } catch (failure) {
    // The last count stays.
    passOver(failure)
  }
}
