/** The storage keys of the session. Clearing the cache keeps them. */
export const SIGN_IN_KEYS = ['accessToken', 'userInfo', 'user']

/** The storage keys that belong to one member. They are removed whenever the session ends. */
export const MEMBER_KEYS = [
  ...SIGN_IN_KEYS,
  'cartNum',
  'notifyNum',
  'isStuffServiceList',
  'merchant_id_for_admin',
  // The route of the last hired car, which often starts at the member's home.
  'fleet_info',
  // The home of the last start, with the member's prices.
  'localIndexCacheData',
  'localIndexCacheDataFor',
  // Whose dating posts were opened last.
  'amid',
  // The amount and type of the last checkout's payment.
  'money',
  'type',
  // The writes that were sent and never clearly answered.
  'sentMarks',
]

/** The key prefix of the dish baskets, which are also removed when the session ends. */
export const DISH_BASKETS = 'cookSelected'
