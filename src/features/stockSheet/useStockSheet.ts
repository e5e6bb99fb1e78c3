/*
 * Loads one sheet by the ids in the page's query and carries out the actions on it. The sheet and
 * the options that decide the actions come from the same response, so a step sent to the server
 * ends with a reload that refreshes both, even when the step failed. Other actions only open
 * another page.
 */
import { computed } from 'vue'
import { StockOrderList, StockOrderOperate } from '@/api/stock'
import { useBusy, useRecord, useResendGuard, useTitle } from '@/composables'
import { holdTaps, useQuery, withQuery } from '@/kit'
import { $http, $mHelper, $mRouter, int, isOne } from '@/utils'
import { openAddress, siteLink } from '@/utils/links'
import { itemRoute, KITCHEN_TYPE, reopenRoute, sheetRoute } from './rules'
import type { SheetAnswer, SheetLine, StockOrder } from './types'

const TITLES: Record<string, string> = { erp: '付款单明细', cook: '菜品预定' }

/** The sheet named in the page's query, with the member's available actions. */
export function useStockSheet() {
  const query = useQuery<{ mid: string; id: string; display: string; type: string }>()
  const { mid = '', id = '', display = '' } = query

  const answer = useRecord<SheetAnswer>({
    // `merchant_id`, `id` and `page` stand after the query's fields and override them, whereas a
    // `limit` or `v` in the query replaces the default here.
    load: () =>
      $http.get(StockOrderList, { limit: 1, v: 2, ...query, merchant_id: mid, id, page: 1 }),
    reloadOn: 'show',
  })
  const sheet = computed(() => answer.record.value?.models?.[0])
  const options = computed(() => answer.record.value?.options)

  // Before the first response there is no `mode`, so the title follows `display`: `erp` gives
  // 付款单明细, and an unlisted value gives 入库出库明细.
  useTitle(() =>
    isOne(sheet.value?.mode)
      ? `${sheet.value?.mode_name}明细`
      : (TITLES[display] ?? '入库出库明细'),
  )

  const { run } = useBusy()
  const guard = useResendGuard({ draftKey: `stockSheet ${mid} ${id}`, showsStored: true })
  async function takeStep(type: string) {
    try {
      const url = withQuery(StockOrderOperate, { merchant_id: mid, id, display: 'stock', type })
      await guard(() => $http.put(url, { operationType: type }), type)
      $mHelper.toast('保存成功！')
    } finally {
      // A refusal usually means that a colleague has already signed the step.
      await answer.reload()
      // The button for the next step appears in the same place.
      holdTaps()
    }
  }

  const own = sheetRoute({ id, merchant_id: mid }, display)
  return {
    answer,
    sheet,
    options,
    mid,
    display,
    currentUrl: siteLink(own.route, own.query),
    // For example, `erpOrderEdit` opens the editor with this sheet's id, while a code that
    // `reopenRoute` doesn't know is sent as the step's `type`.
    operation(of: StockOrder, code: string) {
      const builder = reopenRoute(of, code)
      return builder ? $mRouter.push(builder) : run(() => takeStep(code))
    },
    navtoPlan({ type, url_detail = '', plan_id, merchant_id }: StockOrder) {
      if (int(type) === KITCHEN_TYPE) return openAddress(url_detail)
      return $mRouter.push({
        route: '/pages/staff/erp/index/detail',
        query: { id: plan_id, rid: plan_id, mid: merchant_id, type: 'history' },
      })
    },
    navToEdit(of: StockOrder, line: SheetLine) {
      // The kitchen check reads the query's `type`, not the sheet's. Without the right to the item
      // there is no route, and nothing opens.
      const form = int(query.type) !== KITCHEN_TYPE && itemRoute(of, line, options.value, display)
      if (form) $mRouter.push(form)
    },
  }
}

export type StockSheetState = ReturnType<typeof useStockSheet>
