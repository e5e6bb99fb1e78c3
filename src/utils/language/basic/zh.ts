/**
 * Chinese tab names, also the fallback for other locales; a key missing here can show raw.
 */
export default {
  index: '主页',
  category: '分类',
  notify: '消息',
  cart: '购物车',
  my: '我的',
}
