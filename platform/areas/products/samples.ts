import { type ArtKind, art } from '../../art'
import { type Offer, offers } from './offers'

/** A combination of a product's options that can be bought. Money is in yuan. */
export interface Sku {
  id: number
  /** the ids of its option values, joined by "-"; empty for a product without options */
  data: string
  name: string
  price: number
  /** the price in a group-buying campaign */
  wholesale_price: number
  stock: number
  picture: string
  /** 0: no longer sold */
  status: 0 | 1
}

export interface SpecValue {
  base_spec_id: number
  base_spec_value_id: number
  title: string
  /** a colour or a picture, depending on the group's `show_type` */
  data: string
}

export interface SpecGroup {
  base_spec_id: number
  title: string
  /** 1 text, 2 colour, 3 picture */
  show_type: 1 | 2 | 3
  value: SpecValue[]
}

/** A product as stored. Money is in yuan, and flags are 0 or 1. */
export interface Product {
  id: number
  merchant_id: number
  /** the ids of the merchant's category and of the platform's (`productCates`) */
  cate_id: number
  platform_cate_id: number
  /** 0 for none */
  brand_id: number
  name: string
  sketch: string
  /** HTML */
  intro: string
  picture: string
  covers: string[]
  /** 1: the pictures are repeated below the text */
  add_covers_to_intro?: 0 | 1
  video_url: string
  tags: string[]
  unit: string
  sku: Sku[]
  base_attribute_format: SpecGroup[]
  /** the crossed-out price, or 0 */
  market_price: number
  total_sales: number
  view: number
  create_at: number
  /** 0: withdrawn from sale */
  product_status: 0 | 1
  is_new: 0 | 1
  is_hot: 0 | 1
  is_recommend: 0 | 1
  /** 1: shows neither price nor cart, because the merchant gives a quote by phone */
  is_close_price: 0 | 1
  is_stock_visible: 0 | 1
  /** the maximum quantity in one order; 0 for no limit */
  max_buy: number
  /** the discount in per cent for members with a valid card, or 0 */
  member_discount: number
  /** group-buy prices, each with its minimum quantity, lowest quantity first */
  ladder: { num: number; price: number }[]
  /** a presale's deposit (0 if it is none), and its delivery date in Unix seconds */
  presell_price: number
  presell_time: number
  /** 1 money, 2 money and points, 3 money or points, 4 only points */
  point_exchange_type: 1 | 2 | 3 | 4
  /** the points that one piece costs (types 2 to 4) */
  point_exchange: number
  /** the points that a buyer earns for each piece */
  give_point: number
  /** 1: goods that are shipped; 0: a service */
  is_logistics: 0 | 1
  /** 1: booked for a day and time part in `plan_book_id` */
  is_plan: 0 | 1
  plan_book_id: number
  is_location_required: 0 | 1
  /** the template of the contract that the buyer signs, or 0 */
  contract_id: number
  /** 1: vehicle hire, with the limits and fees below */
  is_fleet: 0 | 1
  /** free kilometres, kilometres in each charged step, and yuan for each step */
  distance_limit: number
  distance: number
  distance_price: number
  /** free hours, and yuan for each further hour */
  hour_limit: number
  hour_price: number
  /** 1: sold by the table, with one spare table allowed for every `table_rate` tables */
  is_table: 0 | 1
  table_rate: number
  /** 1: spare tables cost as much as the others */
  is_table_money: 0 | 1
}

export interface ProductCate {
  id: number
  /** the parent category, or 0 */
  pid: number
  /** 0: a category of the platform */
  merchant_id: number
  title: string
  cover: string
  /** 0: disabled */
  status?: 0 | 1
  /**
   * where its products appear: "1" in the category, "2" also on their own, "3" only on their own
   */
  mode?: string
  /** 0: hidden on the shop's home page or on its category page */
  index_block_status?: 0 | 1
  cate_block_status?: 0 | 1
  /** 1: contains stock items, expense items or services */
  stock_status?: 0 | 1
  erp_status?: 0 | 1
  service_status?: 0 | 1
  /** 1: a sub-storeroom, which can contain items of any category */
  is_storeroom?: 0 | 1
}

export interface Brand {
  id: number
  title: string
}

interface Tree {
  [title: string]: Tree | string[]
}

const platformTree: Tree = {
  婚宴酒店: {
    宴会厅: ['星级酒店', '江景厅', '草坪场地'],
    宴席套餐: ['婚宴', '宝宝宴', '寿宴'],
    酒店住宿: [],
  },
  婚礼策划: {
    全案策划: ['中式婚礼', '西式婚礼', '户外婚礼'],
    婚礼团队: ['主持人', '化妆师', '督导'],
    场地布置: ['舞台布置', '迎宾布置'],
  },
  摄影摄像: { 婚纱照: ['内景', '外景', '旅拍'], 婚礼跟拍: ['摄影', '摄像'], 家庭写真: [] },
  婚车租赁: { 头车: [], 跟车: [], 巴士: [] },
  婚纱礼服: { 新娘礼服: ['主纱', '中式礼服', '敬酒服'], 男士礼服: ['西装', '中山装'], 伴娘服: [] },
  喜糖喜饼: { 喜糖: ['成品喜糖', '喜糖盒'], 糕点: ['喜饼', '婚礼蛋糕'], 伴手礼: [], 请柬: [] },
  宴会演出: [],
}

const merchantTrees: Record<number, Tree> = {
  1: { 场地: [], 宴席: ['婚宴套餐', '家宴套餐'], 住宿与增值: [] },
  2: { 全案: [], 团队: ['主持', '跟妆', '现场督导'], 布置: [] },
  3: { 婚纱照: ['内景套系', '外景套系'], 跟拍: ['照片', '短片'], 写真: [] },
  4: { 头车: [], 跟车: [], 巴士与花饰: [] },
  5: { 喜糖: [], 喜饼蛋糕: [], 伴手礼: [], 纸品: [] },
  6: { 新娘: ['婚纱', '中式', '敬酒服'], 新郎: [], 伴娘: [], 预约试纱: [] },
  7: {
    江景场地: { 大厅: ['三十桌以上'], 小厅: ['三十桌以下'] },
    闽菜宴席: { 喜宴: ['婚宴', '回门宴'] },
  },
}

/** The kinds of pictures for a top category, or for a merchant's categories. */
const platformKinds: ArtKind[] = ['hall', 'flowers', 'couple', 'car', 'dress', 'cake', 'stage']
const merchantKinds: ArtKind[] = ['hall', 'flowers', 'couple', 'car', 'cake', 'dress', 'food']

export function productCates(): ProductCate[] {
  const rows: ProductCate[] = []
  const grow = (tree: Tree | string[], merchant_id: number, pid: number, kind?: ArtKind) => {
    const entries: [string, Tree | string[]][] = Array.isArray(tree)
      ? tree.map((title) => [title, []])
      : Object.entries(tree)
    entries.forEach(([title, below], at) => {
      const ofMerchant = rows.filter((row) => row.merchant_id === merchant_id)
      const id = merchant_id * 100 + ofMerchant.length + 1
      const shows = kind ?? platformKinds[at]
      rows.push({ id, pid, merchant_id, title, cover: art(shows, `cate-${id}`) })
      grow(below, merchant_id, id, shows)
    })
  }
  grow(platformTree, 0, 0)
  for (const [merchant, tree] of Object.entries(merchantTrees)) {
    grow(tree, Number(merchant), 0, merchantKinds[Number(merchant) - 1])
  }
  return rows
}

/** The category for products that fit no other. Shoppers do not see it. */
export const otherCate = (): ProductCate => ({
  id: 99,
  pid: 0,
  merchant_id: 0,
  title: '其他',
  cover: '',
  index_block_status: 0,
  cate_block_status: 0,
})

export const brands = (): Brand[] =>
  ['锦绣', '良辰', '拾光', '鸿运', '甜禾', '云裳', '奔驰', '红旗'].map((title, at) => ({
    id: at + 1,
    title,
  }))

const colour = /^#/

function specGroups(product: number, options: Offer['options'] = {}): SpecGroup[] {
  return Object.entries(options).map(([title, values], group) => {
    const base_spec_id = product * 10 + group
    const entries = Array.isArray(values)
      ? values.map((value) => [value, ''] as const)
      : Object.entries(values)
    return {
      base_spec_id,
      title,
      show_type: Array.isArray(values) ? 1 : colour.test(entries[0][1]) ? 2 : 3,
      value: entries.map(([value, data], at) => ({
        base_spec_id,
        base_spec_value_id: base_spec_id * 20 + at,
        title: value,
        data,
      })),
    }
  })
}

function skusOf(product: number, groups: SpecGroup[], offer: Offer, picture: string): Sku[] {
  const combinations = offer.skus ?? { '': [offer.price ?? 0, offer.stock ?? 99] }
  return Object.entries(combinations).map(([titles, [price, stock]], at) => {
    const values = titles
      .split('/')
      .flatMap((title, group) => groups[group]?.value.find((value) => value.title === title) ?? [])
    return {
      id: product * 100 + at,
      data: values.map((value) => value.base_spec_value_id).join('-'),
      name: values.map((value) => value.title).join(' '),
      price,
      wholesale_price: Math.round(price * 85) / 100,
      stock,
      picture: values.find((value) => value.data.startsWith('/'))?.data ?? picture,
      status: 1,
    }
  })
}

const promises = '下单后由商家在两小时内电话确认。服务开始前七天可免费改期一次，具体以协议为准。'

export const blankProduct = (merchant_id: number): Product => ({
  id: 0,
  merchant_id,
  cate_id: 0,
  platform_cate_id: 0,
  brand_id: 0,
  name: '',
  sketch: '',
  intro: '',
  picture: '',
  covers: [],
  video_url: '',
  tags: [],
  unit: '件',
  sku: [],
  base_attribute_format: [],
  market_price: 0,
  total_sales: 0,
  view: 0,
  create_at: 0,
  product_status: 1,
  is_new: 0,
  is_hot: 0,
  is_recommend: 0,
  is_close_price: 0,
  is_stock_visible: 1,
  max_buy: 0,
  member_discount: 0,
  ladder: [],
  presell_price: 0,
  presell_time: 0,
  point_exchange_type: 1,
  point_exchange: 0,
  give_point: 0,
  is_logistics: 0,
  is_plan: 0,
  plan_book_id: 0,
  is_location_required: 0,
  contract_id: 0,
  is_fleet: 0,
  distance_limit: 0,
  distance: 0,
  distance_price: 0,
  hour_limit: 0,
  hour_price: 0,
  is_table: 0,
  table_rate: 0,
  is_table_money: 0,
})

function build(offer: Offer, id: number, cates: ProductCate[]): Product {
  const {
    shop,
    cate,
    platform,
    kind,
    options,
    skus: _,
    price: __,
    stock: ___,
    notes,
    scene = '',
    ...fields
  } = offer
  const covers = offer.covers ?? [1, 2, 3].map((at) => art(kind, `${scene}${id}-${at}`))
  const groups = specGroups(id, options)
  const cateId = (merchant: number, title: string) => {
    const found = cates.find((each) => each.merchant_id === merchant && each.title === title)
    if (!found) throw new Error(`no category ${title} of merchant ${merchant}`)
    return found.id
  }
  return {
    ...blankProduct(shop),
    id,
    cate_id: cateId(shop, cate),
    platform_cate_id: cateId(0, platform),
    brand_id: shop < 7 ? shop : 0,
    intro: [
      `<p>${fields.sketch}</p>`,
      `<h3>包含内容</h3><ul>${notes.map((note) => `<li>${note}</li>`).join('')}</ul>`,
      ...covers.map((cover) => `<p><img src="${cover}" alt=""></p>`),
      `<h3>购买须知</h3><p>${promises}</p>`,
    ].join(''),
    picture: covers[0],
    covers,
    sku: skusOf(id, groups, offer, covers[0]),
    base_attribute_format: groups,
    total_sales: ((id * 7919) % 640) + 8,
    view: ((id * 104729) % 9000) + 300,
    create_at: Date.UTC(2024, 0, id) / 1000,
    is_plan: offer.plan_book_id ? 1 : 0,
    ...fields,
  }
}

export function products(): Product[] {
  const cates = productCates()
  return offers.map((offer, at) => build(offer, at + 1, cates))
}

/**
 * Creates another sample product, for measurements with long lists. Each `index` gives a different
 * one.
 */
export function sampleProduct(index: number): Product {
  const at = index % offers.length
  const product = build(offers[at], 10_000 + index, productCates())
  return { ...product, name: `${product.name} ${index + 1}号` }
}
