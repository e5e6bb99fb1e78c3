/** The sign-in itself: clearing the cache leaves it. */
export const SIGN_IN_KEYS = ['accessToken', 'userInfo', 'user']

/** What the device keeps for one member. It goes with their sign-in, however that ends. */
export const MEMBER_KEYS = [
  ...SIGN_IN_KEYS,
  'cartNum',
  'notifyNum',
  'isStuffServiceList',
  'merchant_id_for_admin',
  // the way of the last hired car, which often begins at the member's home
  'fleet_info',
  // amount and kind of the last checkout's payment
  'money',
  'type',
]

/** Begins the key of every basket of dishes; they go with the sign-in, too. */
export const DISH_BASKETS = 'cookSelected'
