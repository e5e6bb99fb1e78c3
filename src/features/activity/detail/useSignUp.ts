import { computed, provide, ref, watch } from 'vue'
import { activityApply, activityOrder, activityView } from '@/api/dating'
import {
  AWAITED,
  type OneRecord,
  type Stored,
  useBusy,
  useResendGuard,
  useSaving,
} from '@/composables'
import { ORDERED } from '@/features/order/rules'
import { onShow, withQuery } from '@/kit'
import {
  $http,
  $mHelper,
  $mRouter,
  asList,
  copyOf,
  failWithToast,
  HttpError,
  type Id,
  int,
  isOne,
  sameId,
  toCents,
} from '@/utils'
import { firstFault, IN_REVIEW, missingAnswers } from '../application'
import type { ActivityView, Application, CustomField } from '../types'
import { isCustom, isReturned, readView } from './view'

export type Sheet = 'rules' | 'planning' | 'notice' | 'contact'

export interface SignUpOptions {
  /** The promoter code in the page's query. */
  promo_code?: string
  /** The older page sends only the activity's id, and checks the pictures before the agreement. */
  isOlder?: boolean
}

/** The member's application for the loaded activity, from filling it in to paying its fee. */
export function useSignUp(detail: OneRecord<ActivityView | null>, options: SignUpOptions) {
  const { promo_code, isOlder } = options
  const modelData = ref<Application>({})
  const formData = ref<CustomField[]>([])
  /** the popup that is open */
  const sheet = ref<Sheet>()
  let isReapplying = false
  /** The returned application that is being corrected. */
  let stored: Stored<Application, Partial<Application>> | undefined
  let wasAtOrder = false

  watch(detail.record, (view, before) => {
    // Typed values survive a reload that returns the same application, as after a new sign-in.
    if (JSON.stringify(view?.form) === JSON.stringify(before?.form)) return
    const form = view?.form ?? {}
    const isOwn = int(form.id) > 0
    modelData.value = copyOf(form)
    formData.value = copyOf(asList<CustomField>(isOwn ? form.data : view?.model.data?.custom))
    isReapplying = isOwn && (isReapplying || isReturned(form))
    const isCorrected = isReapplying && view && !isCustom(view.model)
    stored = isCorrected ? saving.openStored(form, () => readAgain(view)) : undefined
  })

  /**
   * The organiser may have decided on the application while the member corrects it. A correction
   * that was sent before has only put it back into review.
   */
  async function readAgain({ model, form: shown }: ActivityView) {
    const { data } = await $http.get(activityView, { id: model.id })
    const form = readView(data)?.form
    if (form?.id && int(form.status) !== IN_REVIEW && !sameId(form.status, shown.status))
      failWithToast('主办方已处理您的报名，请查看结果', 409)
    return form
  }

  function askAgreement({ config }: ActivityView) {
    if (config.agreement) sheet.value = 'rules'
    else $mHelper.toast('请先同意报名规则')
  }

  /** Validates the form, and shows the first problem. */
  function passesChecks(view: ActivityView) {
    const fault = isCustom(view.model)
      ? undefined
      : firstFault(modelData.value, view.formConfig.hide)
    const missing = isCustom(view.model) && missingAnswers(formData.value)
    if (!isOne(modelData.value.state) && !(isOlder && fault?.column === 'covers'))
      askAgreement(view)
    else if (fault) $mHelper.toast(fault.message)
    else if (missing) $mHelper.modal(missing, '', '知道了')
    else return true
    return false
  }

  /**
   * Reloads after a write. If that fails, it clears the page, so that the form cannot be sent
   * again.
   */
  async function catchUp() {
    const shown = detail.record.value
    await detail.reload()
    if (detail.record.value !== shown) return
    detail.record.value = null
    await detail.reload()
  }

  // The fee may have been paid or refunded on the order's page.
  const followFee = () => wasAtOrder && detail.reload()
  onShow(followFee)

  function openOrder(route: string) {
    wasAtOrder = true
    $mRouter.push({ route })
  }

  const ordering = useBusy()
  /** Orders the fee of an application once, and opens the payment page. */
  const order = (id: Id, application_id: Id) =>
    ordering.run(async (returned) => {
      // The page may be opened again before the response comes.
      const guard = useResendGuard({ draftKey: `activityOrder ${application_id}` })
      const create = () =>
        $http.act<{ route?: string } | null>(activityOrder, { id, application_id, promo_code })
      const { data } = await guard(create).finally(catchUp)
      if (data?.route && (await returned(ORDERED))) openOrder(data.route)
    })

  /**
   * Returns the id of a new application. An edited one returns undefined, because it needs no new
   * order.
   */
  async function send({ model }: ActivityView, application: Partial<Application>) {
    const { id, super_type: type, merchant_id } = model
    // our choice: the older page sends a custom form the way the newer page does.
    const query = isOlder && !isCustom(model) ? { id } : { id, type, merchant_id }
    const body = isCustom(model) ? formData.value : { ...application, state: 1 }
    const answer = isReapplying
      ? await $http.put(withQuery(activityApply, query), body).then(() => undefined)
      : await $http.post<{ id?: Id }>(withQuery(activityApply, { ...query, promo_code }), body)
    return int(answer?.data?.id)
  }

  const leadOn = ({ model }: ActivityView, made: number) =>
    made > 0 && toCents(model.money) > 0 ? order(model.id, made) : catchUp()

  /**
   * our choice: status 409 means that no place is left, or that the member has already signed up.
   */
  async function showConflict(failure: unknown): Promise<never> {
    if (failure instanceof HttpError && failure.status === 409) await detail.reload()
    throw failure
  }

  const saving = useSaving(modelData, {
    saved: '保存成功！',
    reload: detail.reload,
    // The page may be opened again before the response comes, and its form filled in anew.
    draftKey: () => `activityApply ${detail.record.value?.model.id}`,
    showsStored: true,
  })
  provide(AWAITED, saving.awaited)

  return {
    modelData,
    formData,
    sheet,
    btnLoading: computed(() => saving.btnLoading.value || ordering.btnLoading.value),
    confirm: (view: ActivityView) =>
      saving.save({
        isEdit: isReapplying,
        stored,
        passes: () => passesChecks(view),
        send: (_, outgoing) => send(view, outgoing).catch(showConflict),
        done: (made) => leadOn(view, made),
      }),
    handleOrder({ model, formConfig }: ActivityView) {
      const { route, payable, id, applyId } = formConfig.orderPay ?? {}
      if (route) openOrder(route)
      else if (isOne(payable) && int(id) > 0 && int(applyId) > 0) order(model.id, int(applyId))
    },
  }
}
