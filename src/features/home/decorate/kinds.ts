import { type Component, h, type VNode } from 'vue'
import { lazyPart } from '@/composables/lazyPart'
import { asList, formatData } from '@/utils'
import type { DecorationItem } from '../payload'
import type { HomeLike } from '../useHomeLike'
import QvBox from './QvBox.vue'
import QvCoupon from './QvCoupon.vue'
import QvDecorateSearchBar from './QvDecorateSearchBar.vue'
import QvLine from './QvLine.vue'
import QvNotice from './QvNotice.vue'
import QvPicAd from './QvPicAd.vue'
import QvRubikCube from './QvRubikCube.vue'
import QvSwiper from './QvSwiper.vue'
import QvSwiperCategory from './QvSwiperCategory.vue'
import QvText from './QvText.vue'

/** How a type of block is rendered from the server's data. */
export interface Kind {
  draw: (item: DecorationItem, home: HomeLike) => VNode
  /** loads and renders the block only when it comes close to the screen */
  isLate?: boolean
}

const infoOf = (item: DecorationItem) => item.props ?? {}

function light(block: Component, more?: (item: DecorationItem, home: HomeLike) => object): Kind {
  return { draw: (item, home) => h(block, { info: infoOf(item), ...more?.(item, home) }) }
}

const later = (name: keyof typeof import('./later')) =>
  lazyPart(() => import('./later').then((blocks) => blocks[name] as Component))

function late(name: Parameters<typeof later>[0], more?: Parameters<typeof light>[1]): Kind {
  return { ...light(later(name), more), isLate: true }
}

const ProductFrame = later('QvDecorateProductList')
const Products = later('QvHomeProductList')

function products(type: string, isCounted = false): Kind {
  const draw: Kind['draw'] = (item) => {
    const info = infoOf(item)
    const list = asList(item.data)
    const { contentValue, showType, radius } = info
    const countDown = isCounted ? formatData(item.countDown) : undefined
    return h(ProductFrame, { info, list, countDown }, () =>
      h(Products, { type, contentValue, showType, radius, list }),
    )
  }
  return { draw, isLate: true }
}

const withData = ({ data }: DecorationItem) => ({ list: asList(data) })
/** The shop whose page it is, or undefined on the platform's own pages. */
const shopOf = (home: HomeLike) => ({ merchantId: home.answer.value?.merchant?.id })
const categories = (listOf: (item: DecorationItem) => unknown) =>
  light(QvSwiperCategory, (item, home) => ({ list: listOf(item), ...shopOf(home) }))

/**
 * All types of blocks that a layout can contain. Unknown types are skipped. our choice: the
 * settings of the carousel, notice, search, box, rich-text, cube, line, menu, live and product
 * blocks.
 */
export const KINDS: Record<string, Kind | undefined> = {
  QvSwiper: light(QvSwiper),
  QvHomeNotice: light(QvNotice, withData),
  QvPicAd: light(QvPicAd),
  QvText: light(QvText),
  QvSearchBar: light(QvDecorateSearchBar, (_, home) => ({ onSearch: home.navToSearch })),
  QvBox: light(QvBox),
  QvRichText: late('QvRichText'),
  QvRubikCube: light(QvRubikCube),
  QvLine: light(QvLine),
  QvVideo: late('QvVideo'),
  QvMerchant: late('QvMerchant'),
  QvArticle: late('QvArticle'),
  QvPositionMenu: late('QvPositionMenu', (_, home) => ({ home })),
  QvSwiperCategory: categories(({ data }) => asList(data)),
  QvDiyCategory: categories(({ props }) => props?.list),
  QvCoupon: light(QvCoupon, withData),
  QvHomeMplive: late('QvMpLive', withData),
  // This block gets its content as `info` and its settings as `param`.
  QvHomeSecKill: late('QvHomeSecKill', ({ data, props }, home) => ({
    info: formatData(data),
    ...shopOf(home),
    param: formatData(props),
    reload: home.allProducts.reload,
  })),
  QvProduct: products('product'),
  QvHomeDiscount: products('discount', true),
  QvHomeWholesale: products('wholesale'),
  QvHomeBargain: products('bargain', true),
  QvHomeGroup: products('group'),
  QvHomePresale: products('presale'),
  QvHomeSecKill2: products('secKill', true),
}
