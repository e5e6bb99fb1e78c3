import { ref, shallowRef } from 'vue'
import { cartItemCreate, productDetail } from '@/api/shop'
import { onMemberChange } from '@/composables/onMemberChange'
import { useResendGuard } from '@/composables/useResendGuard'
import { refreshCartNum } from '@/features/member/cartNum'
import { requireMember } from '@/features/signIn/requireMember'
import { usePageShown, withQuery } from '@/kit'
import { $http, $mHelper, $mStore, type Id, int, type Num, passOver, sameId } from '@/utils'
import { buyEntry, type ItemType, openCheckout } from './checkout'
import { type BuyMode, saleFields } from './prices'
import { readProduct } from './readProduct'
import type { ChoiceType, OptionChoice, Product } from './types'

/** What opens the sheet: a list row, or anything else with a product's id. */
export interface SheetRow {
  id: Id
  /** 0: nothing can be chosen of it */
  status?: number | string
  /** the choice to open with */
  sku_name?: string
  /** the offer that sells it as an add-on, and its price there */
  plus_buy_id?: Id
  plus_buy_discount?: Num
}

export interface OptionSheetOptions {
  /** "加入购物车" and "立即购买" in place of "完成" */
  buyButtons?: boolean
  /** whether a number can be chosen */
  countRow?: boolean
  /** the picker's price rule */
  type?: BuyMode
  /** what a confirmed choice does; by default it goes into the cart or to checkout */
  onChoice?: (choice: OptionChoice, product: Product) => unknown
  /** after the default put something into the cart */
  onCart?: () => void
}

/** Campaigns whose orders are of a kind of their own. */
const ITEM_TYPES: Partial<Record<BuyMode, ItemType>> = {
  group_buy: 'group_buy',
  wholesale: 'wholesale',
}

/** The picker comes with its first product. */
export const loadPicker = () =>
  import('./picker/QvAttrContent.vue').catch((error) => {
    $mHelper.toast('网络连接失败，请检查网络后重试')
    throw error
  })

/** The popup in which a product's options are chosen: `<OptionSheet :sheet="sheet" />` draws it. */
export function useOptionSheet(options: OptionSheetOptions = {}) {
  const { buyButtons = true, countRow = true, type = 'buy_now', onChoice, onCart } = options
  const show = ref(false)
  const isInView = usePageShown()
  const loading = ref(false)
  const product = shallowRef<Product>()
  /** counts the openings: each begins with a new picker */
  const opened = ref(0)

  /** which of the two buttons the sheet shows; both when it is 0 */
  const only = ref<ChoiceType>(0)

  let openedFor: SheetRow | Product | undefined
  /** The product has other prices now; what was chosen of it stays. */
  function update(fresh: Product) {
    if (show.value && sameId(fresh.id, product.value?.id)) product.value = fresh
  }
  // Only a product that was loaded here is reloaded here. A page that passed in a whole product
  // reloads it and calls `update`.
  onMemberChange(() => {
    if (!show.value || !openedFor || 'sku' in openedFor) return
    load(openedFor).then(update, (failure) => {
      passOver(failure)
      show.value = false
    })
  })

  /**
   * Opens the sheet for a row, whose product is loaded first, or for a product that is at hand.
   * Who came by a button of the page finds that one alone.
   */
  async function open(row: SheetRow | Product, button: ChoiceType = 0) {
    if (loading.value || show.value || (row.status !== undefined && !int(row.status))) return
    loading.value = true
    only.value = button
    try {
      const [loaded] = await Promise.all([load(row), loadPicker()])
      product.value = loaded
      openedFor = row
      opened.value++
      show.value = true
    } catch (failure) {
      // The user was told; the row can be tapped again.
      passOver(failure)
    }
    loading.value = false
  }

  async function choose(choice: OptionChoice) {
    const chosen = product.value
    // A second tap meets a sheet that is already closing.
    if (!chosen || !show.value) return
    if (onChoice) {
      show.value = false
      await onChoice(choice, chosen)
    } else {
      // A visitor signs in and finds the sheet as it was.
      await requireMember(async () => {
        show.value = false
        const sale = saleFields(chosen, type)
        if (choice.type === 2) openCheckout([buyEntry(chosen, choice, ITEM_TYPES[type], sale)])
        else if (choice.type === 1 && (await addToCart(choice, chosen, sale))) onCart?.()
      })
    }
    // So does a member whose sign-in has expired, which only the request has shown.
    if (!$mStore.hasLogin && !isInView.value) show.value = true
  }

  return { show, loading, product, opened, only, open, update, choose, buyButtons, countRow, type }
}

export type OptionSheetState = ReturnType<typeof useOptionSheet>

async function load(row: SheetRow | Product): Promise<Product> {
  if ('sku' in row) return readProduct(row)
  const { id, plus_buy_id, plus_buy_discount } = row
  const data = readProduct((await $http.get(productDetail, { id })).data)
  const sku_name = row.sku_name ?? data.sku_name
  // The id names the SKU that the product opens with, which need not be the row's.
  const sku_id = sku_name === data.sku_name ? data.sku_id : undefined
  return { ...data, sku_name, sku_id, ...(plus_buy_id && { plus_buy_id, plus_buy_discount }) }
}

/** Created at the first use, so that the first screen does not load its dialog. */
let guard: ReturnType<typeof useResendGuard> | undefined

/** Puts the choice into the cart and shows the new number on the tab bar; false when it failed. */
export async function addToCart(
  choice: OptionChoice,
  product?: Product,
  sale: object = {},
): Promise<boolean> {
  const { skuId: sku_id, cartCount: num, merchant_id } = choice
  // our choice: an add-on names the offer that sells it as `plus_buy_id`
  const body = { sku_id, num, merchant_id, plus_buy_id: product?.plus_buy_id, ...sale }
  guard ??= useResendGuard({ reload: refreshCartNum })
  try {
    // Some pages of the platform name the shop in the address, others in the body.
    const url = withQuery(cartItemCreate, { merchant_id })
    await guard(() => $http.post(url, body), `${$mStore.userInfo.id}/${sku_id}`)
  } catch (failure) {
    passOver(failure)
    return false
  }
  await refreshCartNum()
  $mHelper.toast('添加购物车成功')
  return true
}
