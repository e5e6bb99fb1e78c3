/*
 * Supplies the initial content of the home area: the platform's icons, tiles, share and search
 * texts, the carousel banners and the page layouts. A layout is an ordered list of blocks, each
 * with a component name and settings; the home endpoints read the layouts and fill in the data by
 * that name. `storefront`, `banners` and `decorations` are functions that build new objects on
 * each call. `decorations` also calls `banners`, `readings` and `productCates`, so a layout holds
 * copies of their values from the moment it was built.
 */
import { art } from '../../art'
import { film } from '../files/film'
import { productCates } from '../products/samples'
import { readings } from '../readings/samples'
import type { Advert } from '../settings/samples'
import type { CateLayout } from '../shops/samples'

/** An entry icon: picture, name, route. */
export interface Entry {
  /**
   * drawn from the first character of the name when made by `entry`
   */
  img: string
  text: string
  /**
   * a path inside the app, with its query
   */
  url: string
}

/** A coloured tile that opens a page. */
export interface Tile {
  /**
   * the background colour, as a hex value
   */
  bg: string
  /**
   * an empty string unless `tile` is given a fifth argument
   */
  icon: string
  /**
   * in CSS notation; `tile` sets the same position for all its tiles
   */
  bg_position: string
  /**
   * in CSS notation, as a share of the tile
   */
  bg_size: string
  text: string
  /**
   * the smaller second line, such as '每周更新' under '新品上架'
   */
  sub_text: string
  url: string
}

/**
 * Links to the product list with one filter switched on. The filter travels as JSON in a single
 * parameter, so it must be encoded: `listOf('is_new')` gives
 * `/pages/product/list?param=%7B%22is_new%22%3A1%7D`.
 */
const listOf = (flag: string) =>
  `/pages/product/list?param=${encodeURIComponent(JSON.stringify({ [flag]: 1 }))}`

/**
 * The picture shows the first character of the label: '婚宴酒店' gets '婚'. The label also goes to
 * `art` as the name of the picture.
 */
export const entry = (text: string, url: string): Entry => ({
  img: art('logo', text, { text: text.slice(0, 1) }),
  text,
  url,
})

/**
 * Fills in the position and size that all tiles share, so callers pass just what differs. `icon`
 * comes last because it may be left out. The shop front in the endpoints uses this function too,
 * which keeps its tiles in the same form as the platform's.
 */
export const tile = (bg: string, text: string, sub_text: string, url: string, icon = ''): Tile => ({
  bg,
  icon,
  bg_position: 'right bottom',
  bg_size: '45%',
  text,
  sub_text,
  url,
})

/** What the operator sets up for the platform's home, category and search pages. */
export const storefront = () => ({
  /** the layouts of the category tab and of the all-categories and quick-order pages */
  cateLayouts: { type: 'one_two_product', type2: 'one_two_three_cover' } as {
    /**
     * The cast gives both fields the type `CateLayout`; without it they would be plain strings,
     * and code that expects a layout name would not compile.
     */
    type: CateLayout
    type2: CateLayout
  },
  /** the red packets that shops offer to their visitors, by shop */
  greetings: {
    7: {
      act: { give_money: '8.80' },
      adCover: { name: '闽江宴会中心', text: '分享本店，好友到店即得红包', btn: '知道了' },
    },
  } as Record<number, object>,
  cateTitles: { title: '热门服务', title2: '更多服务', title3: '' },
  main_cate: [
    entry('婚宴酒店', '/pages/product/list?cate_id=1'),
    entry('附近商户', '/pages/public/location/merchant'),
    entry('全部分类', '/pages/category/all-cate'),
    entry('领券中心', '/pages/user/coupon/list'),
    entry('今日有档', listOf('is_plan')),
    entry('限时秒杀', '/pages/marketing/flashsale/flashsale'),
    entry('好友拼团', '/pages/marketing/wholesale/list'),
    entry('砍价好物', '/pages/marketing/bargain/list'),
    entry('礼服套餐', '/pages/marketing/combination/list?id=1'),
    entry('幸运抽奖', '/pages/marketing/activity/lucky-wheel?id=1'),
  ],
  main_url: [
    tile('#fdeef0', '会员专享', '最高省12%', listOf('is_open_member_discount')),
    tile('#eef4fd', '新品上架', '每周更新', listOf('is_new')),
    tile('#fdf6e9', '平台公告', '活动与通知', '/pages/public/notice/notice'),
    tile('#f1f8ee', '团购专区', '多买更省', '/pages/marketing/group/list'),
    tile('#fdeef0', '限时折扣', '本月精选', '/pages/marketing/discount/list'),
  ],
  extra_urls: [
    {
      style: '#f1f8ee',
      title: '联系客服',
      remark: '每天9点至21点',
      url: '/pages/product/service/index',
    },
    {
      style: '#fdf6e9',
      title: '婚俗知识',
      remark: '备婚不踩坑',
      url: '/pages/article/articlepage/index',
    },
    { style: '#eef4fd', title: 'Pomari课堂', remark: '跟着行家学', url: '/pages/course/index' },
    { style: '#f6effb', title: '使用帮助', remark: '预订与退改', url: '/pages/set/helper/index' },
  ],
  share: {
    share_title: '找酒店、订婚礼，一站搞定',
    share_desc: '婚宴酒店、策划、摄影、婚车与礼服，档期实时可查。',
    share_link: '',
    share_cover: art('couple', 'share'),
  },
  search: {
    hot_search_default: '搜酒店、策划、婚车',
    hot_search_list: ['草坪婚礼', '主持人', '奔驰', '秀禾服', '喜糖', '跟拍'],
    /**
     * `type` 1 opens the shop `id`, 2 the shops of the category `id`, and others search for the
     * title
     */
    hot_merchant_list: [
      { id: 1, title: '锦绣花园酒店', type: 1 },
      { id: 3, title: '摄影摄像', type: 2 },
      { id: 0, title: '婚车', type: 3 },
    ],
  },
})

/** The banners that follow the other adverts in the home page's carousel. */
export const banners = (): Advert[] =>
  [
    ['春季婚宴 满20桌送婚房', '/pages/diy/activity?id=1'],
    ['喜糖免费印名字', '/pages/store/index?mchid=5'],
    ['三百套礼服在馆可试', '/pages/store/index?mchid=6'],
  ].map(([title, jump_link], at) => ({
    id: 101 + at,
    location: 'index_top',
    title,
    cover: art('banner', `home-${at}`, { text: title, wide: true }),
    jump_type: 'link',
    jump_link,
  }))

/** A block of a page layout. `data` is filled in for each request. */
export interface Block {
  /**
   * The name by which `contentOf` in the endpoints chooses the data. A new kind of block that
   * needs data needs a case there, or its `data` is an empty list.
   */
  component: string
  // biome-ignore lint/suspicious/noExplicitAny: each kind of block has settings of its own
  props: Record<string, any>
  /**
   * set by `goods` for discounts, bargains and `QvHomeSecKill2`
   */
  countDown?: Record<string, string>
}

/** The layout of the platform's home (`merchant_id` 0), of a shop, or of the activity `id`. */
export interface Decoration {
  /**
   * also decides which products, announcements and categories the blocks show
   */
  merchant_id: number
  /**
   * Left out for a home or shop layout, where the lookup reads it as 0. The pair of `merchant_id`
   * and `id` should be unique, because the first match is used.
   */
  id?: number
  /**
   * from the top of the page to the bottom; the endpoints keep this order
   */
  component: Block[]
}

/**
 * The spacing and colours that many blocks share. It is spread at the start of `props`, so a block
 * can override a value by naming it afterwards, and each block gets a copy of its own.
 */
const card = { tbPadding: 8, lrPadding: 10, topMargin: 8, bgColor: '#ffffff', radius: 8 }
/**
 * A title line above a group of products, with a link to the full list. It is a block like the
 * others, so it must stand directly before the block that it introduces.
 */
const heading = (title: string, link_url: string): Block => ({
  component: 'QvText',
  props: {
    type: 'case2',
    title,
    fontSize: 16,
    fontColor: '#222222',
    moreFontSize: 12,
    moreFontColor: '#999999',
    position: 'start',
    tbPadding: 6,
    lrPadding: 4,
    topMargin: 8,
    link: { link_url },
  },
})
/**
 * A block that lists products. `title` may be empty when a `heading` stands above it. The pattern
 * needs the 2 in `SecKill2`, so `QvHomeSecKill2` gets a countdown and a plain `QvHomeSecKill`
 * would not. For other names the spread of `false` leaves `countDown` out altogether.
 */
const goods = (
  component: string,
  title: string,
  showType: string,
  contentValue: string[],
): Block => ({
  component,
  props: { ...card, title, showType, contentValue },
  ...(/Discount|Bargain|SecKill2/.test(component) && { countDown: { color: '#e64550' } }),
})
/**
 * The parts of a product card to show. The product blocks hold this very array, not copies, so
 * changing it in place for one block would change the others.
 */
const fields = ['name', 'price', 'market_price', 'button']

/**
 * Reduces an article to the few fields that its block needs, under the block's names:
 * `author_name` becomes `authorName`, and `updated_at` is passed on as `created_at`.
 */
const articleLink = () => {
  // Takes the first article. There must be at least one, because destructuring a missing element
  // throws.
  const [{ id, title, cover, author_name, updated_at }] = readings()
  return { id, title, cover, authorName: author_name, created_at: updated_at }
}

/**
 * Three layouts: the platform's home, the activity page 1 that the first banner links to, and shop
 * 1. The carousel of shop 1 has no `list`, because the endpoints insert the shop's slides on each
 * request; the platform's carousel keeps the banners copied here. The numbers of a hot zone are
 * fractions of the picture: `leftPer` 0.5 with `widthPer` 0.5 covers the right half, which opens
 * product 4. The menu at the end of the home page keeps the categories that have neither a shop
 * nor a parent.
 */
export const decorations = (): Decoration[] => [
  {
    merchant_id: 0,
    component: [
      {
        component: 'QvSwiper',
        props: {
          height: 150,
          radius: 8,
          topMargin: 8,
          list: banners().map(({ cover, jump_link }) => ({ cover, link: { link_url: jump_link } })),
          // applies to the whole page
          bgColor: '#f8f6fc',
          lrPadding: 0,
          lrMargin: 12,
          headerStyle: 'circle',
          headerBgType: 'theme',
          isShowHeader: 'hide',
        },
      },
      {
        component: 'QvSwiperCategory',
        props: {
          ...card,
          showType: 'swiper',
          height: 44,
          cateRadius: 22,
          titleFontSize: 12,
          titleFontSizeColor: '#333333',
        },
      },
      { component: 'QvHomeNotice', props: { ...card, fontSize: 13, fontColor: '#555555' } },
      { component: 'QvCoupon', props: { ...card, showType: 'two', height: 70 } },
      {
        component: 'QvRubikCube',
        props: {
          ...card,
          type: 'oneLeftTwoRight',
          height: 160,
          // These banners have a centred headline, so that a narrow tile does not cut it off.
          list: [
            ['草坪婚礼', '/pages/product/product?id=3'],
            ['跟妆', '/pages/product/product?id=16'],
            ['婚车', '/pages/store/index?mchid=4'],
          ].map(([text, link_url], at) => ({
            cover: art('banner', 3 + at * 7, { text }),
            link: { link_url },
          })),
        },
      },
      {
        component: 'QvHomeSecKill',
        props: {
          ...card,
          preTitle: '已结束',
          title: '今日秒杀',
          nextTitle: '即将开始',
          titleFontSize: 14,
          titleFontSizeColor: '#333333',
          subTitleFontSize: 11,
          subTitleFontSizeColor: '#999999',
          fillColor: '#ffffff',
        },
      },
      heading('本周推荐', listOf('is_recommend')),
      goods('QvProduct', '', 'twoColumn', fields),
      {
        component: 'QvPicAd',
        props: {
          type: 'case1',
          height: 90,
          picRadius: 8,
          picPadding: 4,
          topMargin: 8,
          list: [
            {
              cover: art('banner', 'zones', { text: '看场地 订酒席', wide: true }),
              linkType: 'hotZone',
              hotZone: [
                { leftPer: 0, topPer: 0, widthPer: 0.5, heightPer: 1, type: 'product', id: 1 },
                { leftPer: 0.5, topPer: 0, widthPer: 0.5, heightPer: 1, type: 'product', id: 4 },
              ],
            },
          ],
        },
      },
      goods('QvHomeDiscount', '限时折扣', 'scroll', fields),
      goods('QvHomeWholesale', '拼团', 'scroll', fields),
      goods('QvHomeBargain', '砍价', 'oneColumn', fields),
      goods('QvHomeGroup', '团购', 'scroll', fields),
      goods('QvHomePresale', '预售', 'oneColumn', fields),
      goods('QvHomeSecKill2', '秒杀', 'scroll', fields),
      {
        component: 'QvDiyCategory',
        props: {
          ...card,
          showType: 'swiperSubTit',
          titleFontSize: 14,
          titleFontSizeColor: '#333333',
          subTitleFontSize: 11,
          subTitleFontSizeColor: '#999999',
          list: [
            { id: 2, title: '宴会厅', subhead: '实时查档期' },
            { id: 12, title: '策划', subhead: '一日一场' },
            { id: 24, title: '婚纱照', subhead: '底片全送' },
          ],
        },
      },
      { component: 'QvMerchant', props: { ...card, link: { id: 1 } } },
      {
        component: 'QvArticle',
        props: {
          ...card,
          height: 150,
          picRadius: 8,
          fontSize: 15,
          fontColor: '#222222',
          link: articleLink(),
        },
      },
      {
        component: 'QvVideo',
        props: {
          type: 'inside',
          video: film,
          cover: art('stage', 'film', { wide: true }),
          height: 190,
          radius: 8,
          topMargin: 8,
          link: {},
        },
      },
      { component: 'QvHomeMplive', props: { ...card } },
      { component: 'QvLine', props: { type: 'dashed', color: '#dddddd', height: 1, tbPadding: 6 } },
      {
        component: 'QvRichText',
        props: { ...card, content: '<p>平台商家均经实地审核，服务不满意先行赔付。</p>' },
      },
      { component: 'QvBox', props: { height: 8, bgColor: '#f8f6fc' } },
      { component: 'QvSearchBar', props: { placeholder: '没找到？搜一搜', radius: 18 } },
      {
        component: 'QvPositionMenu',
        props: { ...card, list: productCates().filter((cate) => !cate.merchant_id && !cate.pid) },
      },
    ],
  },
  {
    merchant_id: 0,
    id: 1,
    component: [
      {
        component: 'QvPicAd',
        props: {
          // applies to the whole page
          bgColor: '#fbe9e7',
          color: '#7a2f3b',
          type: 'case1',
          height: 0,
          list: [{ cover: art('banner', 'home-0', { text: '春季婚宴 满20桌送婚房', wide: true }) }],
        },
      },
      {
        component: 'QvText',
        props: {
          type: 'case1',
          title: '活动套餐',
          fontSize: 18,
          position: 'center',
          lineWidth: 40,
          lineColor: '#c98a94',
          linePadding: 10,
          tbPadding: 12,
          link: {},
        },
      },
      {
        component: 'QvProduct',
        props: {
          leftRightMargin: 12,
          radius: 8,
          showType: 'twoColumn',
          contentValue: fields,
        },
      },
      {
        component: 'QvRichText',
        props: {
          leftRightMargin: 16,
          topMargin: 12,
          content: '<p>三月至五月办宴，满20桌赠当晚湖景婚房一间，与其他优惠可同享。</p>',
        },
      },
    ],
  },
  {
    merchant_id: 1,
    component: [
      {
        component: 'QvSwiper',
        props: { bgColor: '#f8f6fc', lrMargin: 10, height: 150, radius: 8 },
      },
      heading('招牌宴席', '/pages/store/category/category?mchid=1'),
      goods('QvProduct', '场地与套餐', 'twoColumn', fields),
    ],
  },
]
