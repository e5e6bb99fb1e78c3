import { ref, shallowRef } from 'vue'
import { cartItemCreate, productDetail } from '@/api/shop'
import { onMemberChange } from '@/composables/onMemberChange'
import type { useResendGuard } from '@/composables/useResendGuard'
import { refreshCartNum } from '@/features/member/cartNum'
import { requireMember } from '@/features/signIn/requireMember'
import { usePageShown, withQuery } from '@/kit'
import { $http, $mHelper, $mStore, type Id, int, type Num, passOver, sameId } from '@/utils'
import { buyEntry, type ItemType, openCheckout } from './checkout'
import { type BuyMode, saleFields } from './prices'
import { readProduct } from './readProduct'
import type { ChoiceType, OptionChoice, Product } from './types'

/** What the sheet can be opened for: a list's row or any other record with a product's id. */
export interface SheetRow {
  id: Id
  /** 0: the product is not available */
  status?: number | string
  /** the option that is selected first */
  sku_name?: string
  /** the id of the add-on offer, and the price in that offer */
  plus_buy_id?: Id
  plus_buy_discount?: Num
}

export interface OptionSheetOptions {
  /** shows "加入购物车" and "立即购买" instead of "完成" */
  buyButtons?: boolean
  /** whether the quantity can be changed */
  countRow?: boolean
  /** the kind of purchase, which determines the price */
  type?: BuyMode
  /** handles a confirmed choice; by default it goes into the cart or to the checkout */
  onChoice?: (choice: OptionChoice, product: Product) => unknown
  /** called after the default handler has put something into the cart */
  onCart?: () => void
}

/** Campaigns whose orders have their own type. */
const ITEM_TYPES: Partial<Record<BuyMode, ItemType>> = {
  group_buy: 'group_buy',
  wholesale: 'wholesale',
}

/** The guard of `addToCart`. The first screen does not need its code. */
const loadGuard = () => import('@/composables/useResendGuard')

/** The code of the picker, and of what follows a choice, loads together with the first product. */
export const loadPicker = () =>
  Promise.all([import('./picker/QvAttrContent.vue'), loadGuard()]).then(
    ([picker]) => picker,
    (error) => {
      $mHelper.toast('网络连接失败，请检查网络后重试')
      throw error
    },
  )

/** The popup for choosing a product's options. Render it with `<OptionSheet :sheet="sheet" />`. */
export function useOptionSheet(options: OptionSheetOptions = {}) {
  const { buyButtons = true, countRow = true, type = 'buy_now', onChoice, onCart } = options
  const show = ref(false)
  const isInView = usePageShown()
  const loading = ref(false)
  const product = shallowRef<Product>()
  /** how many times the sheet was opened; each time, the picker is rebuilt */
  const opened = ref(0)

  /** the only button that the sheet shows; 0 means both */
  const only = ref<ChoiceType>(0)

  /** the row whose product was loaded here */
  let openedFor: SheetRow | undefined
  /** Updates the product's prices and keeps the choice. */
  function update(fresh: Product) {
    if (show.value && sameId(fresh.id, product.value?.id)) product.value = fresh
  }
  // Only a product that was loaded here is reloaded here. A page that has passed in its own reloads it
  // and calls `update`.
  onMemberChange(() => {
    if (!show.value || !openedFor) return
    loadProduct(openedFor, type).then(update, (failure) => {
      passOver(failure)
      show.value = false
    })
  })

  /**
   * Opens the sheet for a row. Its product is loaded first, whatever fields the row has, unless the page
   * passes the product that it has `loaded`. With `button`, the sheet shows only that button.
   */
  async function open(
    row: SheetRow,
    { loaded, button = 0 }: { loaded?: Product; button?: ChoiceType } = {},
  ) {
    if (loading.value || show.value || (row.status !== undefined && !int(row.status))) return
    loading.value = true
    only.value = button
    try {
      const [found] = await Promise.all([
        loaded ? readProduct(loaded) : loadProduct(row, type),
        loadPicker(),
      ])
      product.value = found
      openedFor = loaded ? undefined : row
      opened.value++
      show.value = true
    } catch (failure) {
      // `$http` has shown the error. The user can tap the row again.
      passOver(failure)
    }
    loading.value = false
  }

  async function choose(choice: OptionChoice) {
    const chosen = product.value
    // Ignore a second tap while the sheet is closing.
    if (!chosen || !show.value) return
    if (onChoice) {
      show.value = false
      await onChoice(choice, chosen)
    } else {
      // After the sign-in, a visitor finds the sheet unchanged.
      await requireMember(async () => {
        show.value = false
        const sale = saleFields(chosen, type)
        if (choice.type === 2) openCheckout([buyEntry(chosen, choice, ITEM_TYPES[type], sale)])
        else if (choice.type === 1 && (await addToCart(choice, chosen, sale))) onCart?.()
      })
    }
    // If the request has shown that the member's sign-in expired, reopen the sheet after the new
    // sign-in.
    if (!$mStore.hasLogin && !isInView.value) show.value = true
  }

  return { show, loading, product, opened, only, open, update, choose, buyButtons, countRow, type }
}

export type OptionSheetState = ReturnType<typeof useOptionSheet>

/** Loads the product of a row, with the options and the price that the row names. */
export async function loadProduct(row: SheetRow, type: BuyMode = 'buy_now'): Promise<Product> {
  const { id, plus_buy_id, plus_buy_discount } = row
  // The server may send a campaign's prices only when it is asked for them.
  const marketing_type = type === 'buy_now' ? undefined : type
  const data = readProduct((await $http.get(productDetail, { id, marketing_type })).data)
  const sku_name = row.sku_name ?? data.sku_name
  // `sku_id` is the product's default SKU, which may differ from the one named by the row.
  const sku_id = sku_name === data.sku_name ? data.sku_id : undefined
  return { ...data, sku_name, sku_id, ...(plus_buy_id && { plus_buy_id, plus_buy_discount }) }
}

let guard: ReturnType<typeof useResendGuard> | undefined

/** Puts the choice into the cart and updates the cart's badge. Returns false if that failed. */
export async function addToCart(
  choice: OptionChoice,
  product?: Product,
  sale: object = {},
): Promise<boolean> {
  const { skuId: sku_id, cartCount: num, merchant_id } = choice
  // our choice: an add-on sends the id of its offer as `plus_buy_id`
  const body = { sku_id, num, merchant_id, plus_buy_id: product?.plus_buy_id, ...sale }
  try {
    guard ??= (await loadGuard()).useResendGuard({ reload: refreshCartNum })
    // Send the shop in both the URL and the body, because servers may read either.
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
