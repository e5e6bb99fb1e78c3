import { cartItemCount } from '@/api/shop'
import { $http, $mStore } from '@/utils'

/** Shows on the tab bar how much the cart holds now. */
export const refreshCartNum = () =>
  $http.get(cartItemCount).then(
    ({ data }) => $mStore.setCartNum(data),
    () => {},
  )
