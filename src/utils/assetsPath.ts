/** The paths of the pictures that are bundled with the app. */
export const $mAssetsPath = {
  logo: '/favicon.svg',
  defaultImg: '/static/default.svg',
  errorImage: '/static/error.svg',
  headImg: '/static/head.svg',

  shareBg: '/static/share-bg.svg',
  // These two are translucent, so that the theme colour shows through.
  userBg: '/static/user-bg.svg',
  moneyBg: '/static/money-bg.svg',
  arc: '/static/arc.svg',
  vipCardBg: '/static/vip-card-bg.svg',

  redPacket: '/static/red-packet.svg',
  vipTag: '/static/vip-tag.svg',
  vipIcon: '/static/vip-icon.svg',
  discountTag: '/static/tag/discount.svg',
  bargainTag: '/static/tag/bargain.svg',
  groupTag: '/static/tag/group.svg',
  wholesaleTag: '/static/tag/wholesale.svg',
  giftTag: '/static/tag/gift.svg',
  distribution: '/static/badge/distribution.svg',
  presale: '/static/badge/presale.svg',
  virtual: '/static/badge/virtual.svg',
  pinkage: '/static/badge/pinkage.svg',

  luckyWheelBg: '/static/lottery/wheel-bg.svg',
  bigWheelBg: '/static/lottery/grid-bg.svg',
  luckyWheelPic: '/static/lottery/wheel.svg',
  begin: '/static/lottery/begin.svg',
  thanks: '/static/lottery/thanks.svg',
  defaultPrize: '/static/lottery/prize.svg',

  wechat: '/static/sign-in/wechat.svg',
  douyin: '/static/sign-in/douyin.svg',
  apple: '/static/sign-in/apple.svg',
}
