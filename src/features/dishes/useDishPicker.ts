import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { onLateWrite, onMemberChange, type Stored, useSaving } from '@/composables'
import type { RowsAnswer } from '@/features/items/types'
import { useBasket } from '@/features/items/useBasket'
import { useItemBrowser } from '@/features/items/useItemBrowser'
import { requireMember } from '@/features/signIn/requireMember'
import { KITCHEN_TYPE } from '@/features/stockSheet/rules'
import { showEdited } from '@/features/stockSheet/showEdited'
import { TYPE_NAMES } from '@/features/stockSheet/typeNames'
import type { Choice } from '@/features/stockSheet/types'
import { choose, hideKeyboard, usePage, useQuery } from '@/kit'
import { $http, $mRouter, $mStore, copyOf, int, isEmptyRecord, rowsOf, sameId } from '@/utils'
import { delay } from '@/utils/delay'
import type { Route } from '@/utils/router'
import { basketKey, linesOf, newBasket, writeBasket } from './basket'
import { keptBasket } from './keptBasket'
import type { DishKind } from './kinds'
import type { BasketHead, Dish, DishLine, KeptBasket, MenuAnswer, MenuQuery } from './types'

const DISHES: Choice = { name: TYPE_NAMES[KITCHEN_TYPE], value: KITCHEN_TYPE }

const blank = (): BasketHead => ({ names: '', remark: '', type: '' })
const headOf = ({ names, remark, type }: KeptBasket): BasketHead => ({
  names: names ?? '',
  remark: remark ?? '',
  type: type ?? '',
})

/** The head and the lines as one record, which a save merges with what others have stored. */
interface Basket<Head> {
  head: Head
  lines: DishLine[]
}

/** A restaurant's menu with a basket, which is stored on the device until it is sent. */
export function useDishPicker(kind: DishKind) {
  const query = useQuery<MenuQuery>()
  const { title } = usePage()
  const key = basketKey(query, kind.isOpenOrder)
  /**
   * Edits of a saved sheet are not stored on the device, because that would overwrite the guest's
   * basket.
   */
  const isEdit = int(query.id) > 0

  const head = ref(blank())
  const basket = useBasket<Dish, DishLine>({
    lineOf: kind.lineOf,
    changed: () => lines.value.length || clear(),
  })
  const { lines } = basket
  const popupShow = ref(false)
  const deskShow = ref(false)
  const typeList = shallowRef<Choice[]>([])
  const stored = shallowRef<Stored<Basket<BasketHead>, Basket<KeptBasket>>>()
  /** The saved sheet or order that is being edited, as it was loaded. */
  const saved = computed(() => stored.value?.came.head)
  /** the table for which the stored dishes were chosen; used until the current table is known */
  let earlierTable = ''
  let isRestored = false
  let startedAt = Date.now()
  /** true if the table number is asked for during a submission, which then continues */
  let isOrdering = false

  const cateFields = () => ({ book_id: query.b || 0, display: 'stock' })
  const browser = useItemBrowser<Dish, RowsAnswer<Dish>, MenuAnswer>({
    urls: () => kind.urls,
    cateFields,
    rowFields: () => ({ display: 'stock' }),
    forwardsQuery: true,
    rowsOnly: true,
    offersSeconds: true,
    pullKeepsCate: true,
    keepCates({ config }) {
      title.value = config?.title || title.value
      // A sign-in reloads the menu and keeps the basket.
      if (!isRestored) restore(config?.selected)
    },
    keepRows(data) {
      if (data.typeList?.length) typeList.value = data.typeList
      else if (!typeList.value.length) typeList.value = [DISHES]
      if (!isEdit) takePrices(rowsOf(data))
    },
  })
  /** A basket that was left may hold old prices. */
  function takePrices(dishes: Dish[]) {
    for (const { id, money = 0 } of dishes) {
      const line = lines.value.find(({ uid }) => sameId(uid, id))
      if (line) line.price = money
    }
  }
  const { answer, categoryList } = browser.frame
  const config = computed(() => answer.value?.config ?? {})
  const place = computed(() => answer.value?.book?.title ?? '')
  const lacksTable = () => !!Number(config.value.deskPopup) && !head.value.names

  const types = computed(() => kind.types(browser.rights.value, typeList.value))
  /** The selected type, as long as it is available. Those of an open order come with the dishes. */
  const type = computed(() => {
    const chosen = types.value.find(({ value }) => sameId(value, head.value.type))
    if (chosen) return chosen.value
    if (kind.isOpenOrder) return types.value[0]?.value ?? head.value.type
    return saved.value?.type || KITCHEN_TYPE
  })

  const readSaved = (selected: KeptBasket): Basket<KeptBasket> => {
    const head = kind.readSaved?.(selected) ?? selected
    return { head, lines: linesOf(head) }
  }
  async function readAgain() {
    const fields = { merchant_id: browser.mid.value, ...cateFields(), ...query }
    const { data } = await $http.get<MenuAnswer>(kind.urls[0], fields)
    const selected = data.config?.selected
    return selected && !isEmptyRecord(selected) ? readSaved(selected) : null
  }

  function record(changed: Partial<Basket<KeptBasket>> = {}) {
    const base = saved.value
      ? (changed.head ?? saved.value)
      : { ...newBasket(place.value, query.oid), ...head.value }
    const own = { ...base, type: type.value, merchant_id: browser.mid.value }
    return writeBasket(
      own,
      changed.lines ?? lines.value,
      categoryList.value,
      query.oid ?? base.plan_id,
    )
  }

  const kept = keptBasket(key, () => browser.mid.value)

  function restore(selected: KeptBasket = {}) {
    if (isEdit && !isEmptyRecord(selected))
      stored.value = openStored(readSaved(selected), readAgain)
    const from = (isEdit ? saved.value : kept.read()) ?? {}
    lines.value = linesOf(from)
    startedAt = from.startedAt ?? Date.now()
    head.value = { ...headOf(from), ...(!isEdit && { names: '' }) }
    earlierTable = isEdit ? '' : headOf(from).names
    deskShow.value = lacksTable()
    isOrdering = false
    isRestored = true
  }

  function keep() {
    if (isEdit || !isRestored) return
    const names = head.value.names || earlierTable
    kept.write(lines.value.length ? { ...record(), names, startedAt } : {})
  }
  // A new price is no choice. For it, a page that lies below must not store its lines over a newer one's.
  watch(() => [head.value, lines.value.map(({ uid, num }) => [uid, num])], keep, { deep: true })

  function clear() {
    lines.value = []
    startedAt = Date.now()
    // A saved sheet already has a table, which is not asked for again.
    head.value = { ...blank(), names: isEdit ? head.value.names : '' }
    earlierTable = ''
    popupShow.value = false
  }

  onMemberChange(keep)
  // A page that was left has ordered dishes that this one still holds. It takes them out of the stored
  // basket just after this call.
  onLateWrite(async () => {
    await delay(0)
    if (isEdit || !isRestored) return
    const left = kept.read()
    lines.value = linesOf(left)
    startedAt = left.startedAt ?? Date.now()
  })

  async function takeTable(names: string) {
    const isOtherTable = lines.value.length && earlierTable && earlierTable !== names
    const question = `已选的菜品是为桌号${earlierTable}点的，要带到本桌吗？`
    const brings = !isOtherTable || (await choose(question, { ok: '带到本桌', no: '重新点菜' }))
    // Without an answer, the page still asks for the table.
    if (brings === undefined) return
    deskShow.value = false
    if (!brings) clear()
    earlierTable = ''
    head.value.names = names
    if (isOrdering) confirm()
  }

  const openUnpaid = () =>
    $mRouter.push({
      ...kind.records,
      query: { ...kind.records.query, mid: browser.mid.value, state: 0 },
    })
  const { btnLoading, openStored, save } = useSaving<Basket<BasketHead>, Basket<KeptBasket>>(
    shallowRef(reactive({ head, lines })),
    {
      toForm: ({ head, lines }) => copyOf({ head: headOf(head), lines }),
      labels: {
        'head.names': '桌号',
        'head.remark': '备注',
        'lines.*': '',
        'lines.*.num': '数量',
      },
      saved: '保存成功！',
      // The lines that an edit adds have no id yet, so a resend would add them again.
      guardsEdits: true,
      lineKey: 'uid',
      draftKey: isEdit ? undefined : () => `${key} ${startedAt}`,
      // Only staff can look for the order, because guests have no list of sheets.
      lookUp: kind.isOpenOrder ? { text: '查看订单', open: openUnpaid } : undefined,
    },
  )

  async function send(_: unknown, outgoing: Basket<KeptBasket>) {
    const sent = lines.value
    const token = $mStore.accessToken
    const next = await kind.send(record(outgoing), query)
    if (!next) return undefined
    clear()
    // The next member's basket is not this one's.
    if (!isEdit && token === $mStore.accessToken) kept.forget(sent)
    return next
  }

  function openSaved(next?: Route) {
    if (next) return isEdit ? showEdited(next) : $mRouter.push(next)
  }

  function confirm() {
    // Some phones do not blur a field when a button is tapped, and a typed 0 only takes effect on
    // blur.
    hideKeyboard()
    if (!lines.value.length) return
    isOrdering = lacksTable()
    if (isOrdering) deskShow.value = true
    else requireMember(() => save({ isEdit, stored: stored.value, send, done: openSaved }))
  }

  return {
    kind,
    browser,
    basket,
    head,
    config,
    place,
    types,
    type,
    popupShow,
    deskShow,
    btnLoading,
    maySend: computed(
      () => lines.value.length > 0 && (!kind.isOpenOrder || types.value.length > 0),
    ),
    clear,
    closeDesk: (names: string) => requireMember(() => takeTable(names)),
    confirm,
  }
}

export type DishPickerState = ReturnType<typeof useDishPicker>
