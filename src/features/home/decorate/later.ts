/**
 * Blocks that are never on the first screen. They share one file, which loads when the first of
 * them comes close to the screen.
 */
export { default as QvHomeProductList } from '@/features/product/list/QvHomeProductList.vue'
export { default as QvArticle } from './QvArticle.vue'
export { default as QvDecorateProductList } from './QvDecorateProductList.vue'
export { default as QvHomeSecKill } from './QvHomeSecKill.vue'
export { default as QvMerchant } from './QvMerchant.vue'
export { default as QvMpLive } from './QvMpLive.vue'
export { default as QvPositionMenu } from './QvPositionMenu.vue'
export { default as QvRichText } from './QvRichText.vue'
export { default as QvVideo } from './QvVideo.vue'
