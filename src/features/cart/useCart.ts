import { computed, onUnmounted, reactive, triggerRef } from 'vue'
import {
  cartItemClear,
  cartItemDel,
  cartItemList,
  cartItemUpdateNum,
  cartItemUpdateSku,
  plusBuyIndex,
} from '@/api/shop'
import { useBusy, useRecord } from '@/composables'
import { refreshCartNum } from '@/features/member/cartNum'
import { openCheckout } from '@/features/product/checkout'
import { fitsCart } from '@/features/product/choice'
import type { OptionChoice, Product } from '@/features/product/types'
import { addToCart, loadProduct, useOptionSheet } from '@/features/product/useOptionSheet'
import { confirm, usePageShown, useQuery } from '@/kit'
import { $http, $mHelper, $mRouter, $mStore, type Id, int, passOver, sameId } from '@/utils'
import { type Answer, answerWith } from '@/utils/http'
import {
  allTicked,
  boughtLines,
  type Cart,
  type CartGroup,
  type CartLine,
  cartEntries,
  deletedLines,
  idOf,
  isAddOn,
  isSelectable,
  type PlusBuyProduct,
  readCart,
  sumOf,
} from './lines'

// our choice: the bodies of the cart's writes

/** How many milliseconds after the last change a quantity is sent. */
const PAUSE = 500

/** The member's cart with its selection, its total and all changes to it. */
export function useCart() {
  const { mchid, merchant_id = mchid } = useQuery<{ mchid: string; merchant_id: string }>()
  const { btnLoading, run } = useBusy()
  const isInView = usePageShown()
  const { record, loading, error, reload } = useRecord<Cart>({ load, reloadOn: 'show' })

  async function load(): Promise<Answer<Cart>> {
    if (!$mStore.hasLogin) return answerWith(readCart(null, null))
    await saveNumbers()
    refreshCartNum()
    const [cart, plusBuy] = await Promise.all([
      $http.get(cartItemList),
      $http.quiet.get(plusBuyIndex).catch(passOver),
    ])
    return { ...cart, data: readCart(cart.data, plusBuy?.data) }
  }

  /** Changed quantities that have not been sent yet, by line id. */
  const numbers = reactive(new Map<string, number>())
  const withNumber = (line: CartLine) => ({
    ...line,
    number: numbers.get(idOf(line)) ?? line.number,
  })

  const carts = computed(() => {
    const groups = record.value?.carts.map((group) => ({
      ...group,
      items: group.items.map(withNumber),
    }))
    // When the cart is opened from a shop, that shop's lines come first.
    const isAsked = ({ merchant }: CartGroup) =>
      Number(!!merchant_id && sameId(merchant.id, merchant_id))
    return (groups ?? []).sort((a, b) => isAsked(b) - isAsked(a))
  })

  const offers = computed(() => record.value?.offers ?? [])
  /** Only the offer knows an add-on's price. The product's own record has the ordinary one. */
  const addOnRow = ({ id, plus_buy_discount }: PlusBuyProduct, plus_buy_id: Id) => ({
    id,
    plus_buy_id,
    plus_buy_discount,
  })

  const ticked = reactive(new Set<string>())
  const allLines = computed(() => carts.value.flatMap(({ items }) => items))
  const selectedList = computed(() => carts.value.flatMap((group) => boughtLines(group, ticked)))

  /** Selects the lines, or deselects them if all were selected. */
  function toggle(lines: CartLine[]) {
    const wasTicked = allTicked(lines, ticked)
    for (const line of lines.filter(isSelectable)) {
      if (wasTicked) ticked.delete(idOf(line))
      else ticked.add(idOf(line))
    }
  }

  let timer: ReturnType<typeof setTimeout> | undefined
  function numberChange(line: CartLine, number: Id) {
    // The field is empty for a moment while the user types another quantity.
    if (int(number) < 1 || sameId(number, line.number)) return
    numbers.set(idOf(line), int(number))
    clearTimeout(timer)
    timer = setTimeout(saveNumbers, PAUSE)
  }

  let saving = Promise.resolve(true)
  /** Sends the changed quantities one by one. Returns false if the server refused any. */
  function saveNumbers(): Promise<boolean> {
    clearTimeout(timer)
    saving = saving.then(sendNumbers)
    return saving
  }
  async function sendNumbers() {
    let isAccepted = true
    for (const [id, num] of [...numbers]) {
      try {
        await $http.post(cartItemUpdateNum, { id, num })
        const line = record.value?.carts
          .flatMap(({ items }) => items)
          .find((each) => idOf(each) === id)
        if (line) line.number = num
        triggerRef(record)
        refreshCartNum()
      } catch (failure) {
        passOver(failure)
        isAccepted = false
      }
      // A quantity that was changed during the request stays queued. Otherwise the line shows the
      // server's quantity, which after a failure is the old one.
      if (numbers.get(id) === num) numbers.delete(id)
    }
    return isAccepted
  }
  onUnmounted(saveNumbers)

  const change = (url: string, fields: object) =>
    run(async () => {
      // Send pending quantities first, because this change may delete their lines.
      await saveNumbers()
      await $http.post(url, fields)
      reload()
    })

  /** Deletes one line, or all selected ones. */
  async function deleteCartItem(line?: CartLine) {
    const lines = line ? [line] : carts.value.flatMap((group) => deletedLines(group, ticked))
    if (!lines.length) $mHelper.toast('请选择要删除的商品')
    else if (line || (await confirm(`确定删除选中的${lines.length}件商品吗？`)))
      change(cartItemDel, { ids: lines.map(idOf).join(',') })
  }
  /** Empties the cart, or with `lose_status` 1 removes only the unavailable lines. */
  async function clearCart(fields: { lose_status?: 1 } = {}) {
    const question = fields.lose_status ? '确定清空失效宝贝吗？' : '确定清空购物车吗？'
    if (await confirm(question)) change(cartItemClear, fields)
  }

  /**
   * the line whose options are being changed; undefined while the options of a new add-on are
   * chosen
   */
  let changed: CartLine | undefined
  async function choose(choice: OptionChoice, product: Product) {
    const { skuId: sku_id } = choice
    if (!changed) {
      if (await run(() => addToCart(choice, product))) reload()
    } else if (!sameId(sku_id, changed.sku_id))
      await change(cartItemUpdateSku, { id: changed.id, sku_id })
  }
  const sheet = useOptionSheet({ buyButtons: false, countRow: false, onChoice: choose })

  return {
    loading,
    error,
    reload,
    /** true while a change is being sent */
    btnLoading,
    carts,
    lost: computed(() => record.value?.lose_efficacy ?? []),
    offersOf: ({ merchant }: CartGroup) =>
      offers.value.filter((offer) => sameId(offer.merchant_id, merchant.id)),

    isTicked: (lines: CartLine[]) => allTicked(lines, ticked),
    isAllselected: computed(() => allTicked(allLines.value, ticked)),
    selectedList,
    sumPrice: computed(() => sumOf(selectedList.value)),
    selected: (line: CartLine) => toggle([line]),
    selectedMerchant: ({ items }: CartGroup) => toggle(items),
    allSelect: () => toggle(allLines.value),

    numberChange,
    deleteCartItem,
    clearCart,

    sheet,
    changeSku: (line: CartLine) =>
      run(async () => {
        changed = line
        const { product, sku_name, plus_buy_id } = line
        const { id } = product
        const offer = isAddOn(line)
          ? offers.value.find((each) => sameId(each.id, plus_buy_id))
          : null
        const addOn = offer?.productBuy.find((each) => sameId(each.id, id))
        const row = { ...(offer && addOn ? addOnRow(addOn, offer.id) : { id }), sku_name }
        const loaded = await loadProduct(row)
        // The product may have become a service with a day to choose, which the line could not hold.
        if (fitsCart(loaded)) await sheet.open(row, { loaded })
        else if (isInView.value) $mRouter.push({ route: '/pages/product/product', query: { id } })
      }),
    choosePlusBuy(product: PlusBuyProduct, offerId: Id) {
      changed = undefined
      sheet.open(addOnRow(product, offerId))
    },

    createOrder: () =>
      run(async () => {
        if (!selectedList.value.length) $mHelper.toast('请选择要结算的商品')
        else if ((await saveNumbers()) && isInView.value)
          openCheckout(cartEntries(carts.value, ticked))
      }),
  }
}
