import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { productCateCustom } from '@/api/shop'
import { StockOrderEdit, StockOrderList } from '@/api/stock'
import { type Labels, type Stored, useSaving } from '@/composables'
import { dayOf } from '@/features/booking/dayOf'
import { recordsRoute, sheetRoute } from '@/features/stockSheet/rules'
import { showEdited } from '@/features/stockSheet/showEdited'
import type { Choice, SheetAnswer, SheetHead, StockOrder } from '@/features/stockSheet/types'
import { hideKeyboard, onShow, useQuery, withQuery } from '@/kit'
import {
  $http,
  $mRouter,
  can,
  copyOf,
  int,
  isEmptyRecord,
  isOne,
  type Num,
  sameId,
  toCents,
} from '@/utils'
import { baseOf } from '@/utils/edits'
import { type Answer, failWithToast, HttpError, passOver } from '@/utils/http'
import { CLEARED, type PickerKind } from './kinds'
import {
  addedTo,
  lineMoney,
  readSheet,
  type Sheet,
  unitIn,
  voucherMoney,
  withPicked,
  writeSheet,
} from './lines'
import type { BasketLine, CatalogueAnswer, Item, ItemsAnswer } from './types'
import { useBasket } from './useBasket'
import { useItemBrowser } from './useItemBrowser'

const PAYMENT: Choice = { name: '付款单', value: 10 }
const EVENT_EXPENSE = 11

type Saved = { model?: StockOrder } | null

const LABELS = {
  'head.type': ['申请类型'],
  'head.money': '金额',
  'head.remark': '备注',
  'head.date': '项目日期',
  'head.use_time': '使用时间',
  'head.receiver_unit': '收款单位',
  'head.receiver': '收款人',
  'head.target_name': '目标库房',
  'head.target_cate_name': '目标小库',
  'lines.*': '',
  'lines.*.num': '数量',
  'lines.*.stock': '库存',
  'lines.*.price': '单价',
  'lines.*.width': '宽',
  'lines.*.length': '长',
  'lines.*.money': '金额',
  'lines.*.unit': '单位',
  'lines.*.remark': '备注',
} satisfies Labels

const joined = (...parts: (string | undefined)[]) => parts.map((part) => part ?? '').join(' ')

/** Creates a sheet from a catalogue, or edits the saved sheet that comes with the first rows. */
export function useItemPicker(kind: PickerKind) {
  const { display, typesByRight } = kind
  const isRequest = kind.builds === 'request'
  const isVoucher = kind.builds === 'voucher'
  const isService = kind.builds === 'service'
  const query = useQuery<{ id: string; oid: string }>()

  const plan_id = isRequest ? 0 : int(query.oid)
  /** The saved sheet that the picker was opened for. */
  let reopened = int(query.id)
  const blank = (): SheetHead => ({
    ...kind.head,
    ...(plan_id ? { plan_id, type: EVENT_EXPENSE } : {}),
  })
  const head = ref(blank())
  /** The supplier whose agreed prices apply. A colleague's number may be that of some supplier. */
  const deal_supplier = computed(
    () => (isVoucher && isOne(head.value.receiver_type) && head.value.receiver_unit_id) || '',
  )
  const stockType = shallowRef(typesByRight ? Object.values(typesByRight) : [PAYMENT])
  const popupShow = ref(false)

  const basket = useBasket<Item, BasketLine>({ lineOf: kind.lineOf, changed: calcMoney })
  const { lines } = basket
  const form: Sheet = reactive({ head, lines })
  let stored: Stored<Sheet, Sheet> | undefined
  /** The lines come on top of those of another order that the booking may have by now. */
  let isExtra = false

  /** Whether the sheet's amount follows its lines, as on a voucher, or on a sheet of dishes. */
  let sumsUp = isVoucher
  /**
   * Whether that amount is the sum of the lines now. It is from any change of a line on, until another
   * amount is typed.
   */
  const isSum = ref(false)
  const money = computed({
    get: () => (isSum.value ? voucherMoney(lines.value) : head.value.money),
    set(typed?: Num) {
      isSum.value = false
      head.value.money = typed
    },
  })
  function calcMoney(line: BasketLine) {
    // The amounts of services are typed.
    if (isService) return
    line.money = lineMoney(line)
    if (!sumsUp) return
    isSum.value = true
    // What was typed before is no edit any more.
    head.value.money = stored?.opened.head.money ?? ''
  }
  function clear() {
    lines.value = []
    Object.assign(head.value, CLEARED)
    isSum.value = false
  }

  /** True until the first rows have loaded, which include the sheet named in the query. */
  const isOpening = ref(true)
  /**
   * True if the available types come from the member's rights. The next response with rows must
   * then not replace them.
   */
  let offersByRight = false
  /** The customer, place and day of the booking as they are now, which a service order repeats. */
  let booked: Partial<SheetHead> = {}
  function keepBooked({ options }: CatalogueAnswer) {
    const plan = isService && options?.plan
    if (!plan || isEmptyRecord(plan)) return
    booked = {
      name: joined(plan.member_name, plan.member2_name),
      location: joined(plan.location, plan.location_name),
      date: dayOf(plan),
    }
    Object.assign(head.value, booked)
  }

  function keepCates(data: CatalogueAnswer) {
    offersByRight = !!typesByRight
    if (typesByRight)
      stockType.value = Object.keys(typesByRight)
        .filter((right) => can(browser.rights.value, right))
        .map((right) => typesByRight[right])
    keepBooked(data)
  }
  const cateFields = () => ({ display, plan_id: isRequest ? undefined : head.value.plan_id })

  /** `booking` is a request that runs at the same time. The sheet repeats what it answers. */
  async function readAgain(merchant_id: string, booking?: Promise<unknown>) {
    const fields = { merchant_id, cate_id: '', ...rowFields(1) }
    const link = isRequest ? query : {}
    const rows = $http.get<ItemsAnswer>(kind.rowsUrl, { ...fields, ...link, page: 1 })
    const [{ data }] = await Promise.all([rows, booking])
    const sheet = data.stockOrder
    // The booking may have a new service order by now.
    return sheet && sameId(sheet.id, head.value.id) ? readSheet(sheet, booked) : null
  }

  /**
   * The saved lines of a closed service order. The last save may have been stored before it was closed,
   * although its response was lost.
   */
  async function closedLines({ opened, sent }: Stored<Sheet, Sheet>, merchant_id: string) {
    if (!sent) return opened.lines
    const { id } = sent.head
    const fields = { limit: 1, v: 2, merchant_id, display, id, page: 1 }
    const { data } = await $http.quiet.get<SheetAnswer>(StockOrderList, fields)
    const [sheet] = data?.models ?? []
    return sheet ? baseOf(readSheet(sheet, booked), opened, sent).lines : opened.lines
  }

  /**
   * Reads a service order again, and its booking. If a colleague has confirmed the order meanwhile,
   * what was added since goes on a new one.
   */
  async function readServices(merchant_id: string) {
    const booking = $http.quiet
      .get<CatalogueAnswer>(productCateCustom, { merchant_id, ...cateFields() })
      .then(({ data }) => keepBooked(data ?? {}))
      .catch(passOver)
    const sheet = await readAgain(merchant_id, booking).catch((failure) => {
      if (failure instanceof HttpError && failure.status === 409) return null
      throw failure
    })
    if (sheet) return sheet
    // The new order repeats what the booking says.
    await booking
    const saved = stored ? await closedLines(stored, merchant_id) : []
    const { type, plan_id, name, location, date } = head.value
    Object.assign(form, {
      head: { ...blank(), type, plan_id, name, location, date },
      lines: addedTo(saved, lines.value),
    })
    stored = undefined
    reopened = 0
    isExtra = true
    return failWithToast('该单据已不能修改', 409)
  }

  function takeSaved(sheet: StockOrder) {
    const picked = lines.value
    // Items can be picked from other shops, which do not have this sheet.
    const shop = browser.mid.value
    const read = isService ? readServices : readAgain
    stored = openStored(readSheet(sheet, booked), () => read(shop))
    Object.assign(form, copyOf(stored.opened))
    const cents = toCents(head.value.money)
    sumsUp ||= cents > 0 && cents === toCents(voucherMoney(lines.value))
    lines.value = withPicked(lines.value, picked, isExtra)
    isSum.value = isVoucher && picked.length > 0
  }

  function keepRows({ typeList, stockOrder }: ItemsAnswer) {
    if (typeList && !offersByRight) stockType.value = typeList
    if (stockOrder?.id && !head.value.id) takeSaved(stockOrder)
    offersByRight = false
    isOpening.value = false
  }

  const rowFields = (page: number) => ({
    display,
    deal_supplier: isVoucher ? deal_supplier.value : undefined,
    plan_id: (!isRequest && int(head.value.plan_id)) || undefined,
    id: (page === 1 && reopened) || undefined,
    data_local: head.value.data_local,
  })
  const browser = useItemBrowser<Item, ItemsAnswer>({
    urls: () => [productCateCustom, kind.rowsUrl],
    cateFields,
    rowFields,
    forwardsQuery: isRequest,
    keepCates,
    keepRows,
  })

  // A reopened voucher names its supplier only after the first rows have come at ordinary prices. While
  // the basket is open, its closing reloads them.
  watch(deal_supplier, () => popupShow.value || browser.frame.products.restart())

  // After a save, the rows bring a booking's new sheet back for further edits. They are reloaded
  // only when the picker is shown again, because the sheet can be changed on its own page until then.
  let reloadsOnShow = false
  onShow(() => {
    if (reloadsOnShow) browser.toSearch()
    reloadsOnShow = false
  })

  // The basket's quantities and supplier. A change of these, especially of the supplier, can change
  // the catalogue.
  const picked = () => JSON.stringify([lines.value.map(({ num }) => num), deal_supplier.value])
  let pickedBefore = ''
  watch(popupShow, (isOpen) => {
    if (isOpen) pickedBefore = picked()
    else if (picked() !== pickedBefore && !reloadsOnShow) browser.toSearch()
  })
  /** Sets a quantity in the open basket. One more of a voucher's line does not reload the rows. */
  function setLine(line: BasketLine, num: number, step = 0) {
    const isSame = picked() === pickedBefore
    basket.setLine(line, num)
    if (kind.repeats && step > 0 && isSame) pickedBefore = picked()
  }

  function openAllRecords() {
    const { route, query } = recordsRoute(browser.mid.value, display)
    return $mRouter.push({ route, query: { ...query, all: 1 } })
  }

  const { btnLoading, openStored, save } = useSaving<Sheet, Sheet>(shallowRef(form), {
    toForm: copyOf,
    labels: LABELS,
    units: () => unitIn,
    lineKey: kind.repeats ? undefined : 'product_id',
    checks: ({ head: { type, date } }) => [
      !type && '请选申请类型',
      isVoucher && (money.value ?? '') === '' && '请输入金额',
      isVoucher && !date && '请选项目日期',
    ],
    saved: '保存成功！',
    guardsEdits: isVoucher,
    // If a booking's services were stored, the rows bring that sheet, and a resend only updates it.
    reload: () => kind.builds === 'service' && plan_id && browser.toSearch(),
    lookUp: { text: '查看记录', open: openAllRecords },
  })

  function send(_: Sheet, sent: Sheet) {
    isExtra = false
    const id = kind.repeats ? (sent.head.id ?? '') : undefined
    const url = withQuery(StockOrderEdit, { merchant_id: browser.mid.value, id, display })
    const total = isSum.value ? voucherMoney(sent.lines) : sent.head.money
    return $http.put<Saved>(url, writeSheet({ ...sent.head, money: total }, sent.lines))
  }

  function openSaved({ data }: Answer<Saved>) {
    const saved = data?.model
    if (!saved?.id) return
    if (head.value.id) return showEdited(sheetRoute(saved, display))
    clear()
    reloadsOnShow = true
    popupShow.value = false
    return $mRouter.push(sheetRoute(saved, display))
  }

  return {
    kind,
    browser,
    basket,
    head,
    money,
    stockType,
    popupShow,
    /** The sheet to edit has not arrived yet, so a save would create a second one. */
    awaitsSheet: computed(() => isOpening.value && !!int(query.id)),
    btnLoading,
    maySave: computed(
      () =>
        stockType.value.length > 0 &&
        (!kind.saveRight || can(browser.rights.value, kind.saveRight)),
    ),
    setLine,
    calcMoney,
    clear,
    confirm() {
      // A line is recomputed on blur, and some phones do not blur a field when a button is tapped.
      hideKeyboard()
      const isEdit = !!head.value.id
      return save({ isEdit, stored: isEdit ? stored : undefined, send, done: openSaved })
    },
  }
}

export type ItemPickerState = ReturnType<typeof useItemPicker>
