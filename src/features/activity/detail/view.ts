import { asList, asRecord, int, isOne } from '@/utils/values'
import type { DatingShare } from '../../person/types'
import { CUSTOM_FORM, REFUSED, RETURNED, STANDARD_FORM } from '../application'
import type { Activity, ActivityView, Application, FormConfig, SignUpState } from '../types'

/** Fills in the fields that the response lacks. Returns null if there is no activity. */
export function readView(data: unknown): ActivityView | null {
  const { model, form, formConfig, selecteds, config, share } =
    asRecord<Partial<ActivityView>>(data)
  if (!model?.id) return null
  const labels = asRecord<FormConfig>(formConfig)
  const { share_title, share_desc, share_cover } = asRecord<DatingShare>(share)
  return {
    model: { ...model, phone: asList(model.phone), address: asList(model.address) },
    form: asRecord<Application>(form),
    formConfig: { ...labels, hide: asList(labels.hide) },
    selecteds: asRecord<SignUpState>(selecteds),
    config: asRecord<ActivityView['config']>(config),
    // The organiser may have left some of the share's texts empty.
    share: {
      share_title: share_title || model.title,
      share_desc: share_desc || model.description,
      share_cover: share_cover || model.covers?.[0],
    },
  }
}

/**
 * Prepares the response for the older page, which ignores every display switch except `titleHide`.
 */
export function withoutSwitches(view: ActivityView): ActivityView {
  const { data, address } = view.model
  const config = {
    titleHide: data?.config?.titleHide,
    contentIsSwiper: 0,
    popupContact: int(view.formConfig.phoneShow?.display) > 0 ? 1 : 0,
  }
  const plain = { remark2: '', remark3: '', remarkFontSize: '' }
  const places = address?.map((place) => ({ ...place, ...plain }))
  return { ...view, model: { ...view.model, address: places, data: { ...data, config } } }
}

/** Whether a switch is off. Only an explicit 0 turns it off. */
export const isOff = (value: unknown) => String(value) === '0'

export function showsTitle({ covers, data }: Activity) {
  const titleHide = data?.config?.titleHide
  return !covers && !!titleHide && !isOne(titleHide)
}

export const isCustom = ({ super_type }: Activity) => int(super_type) === CUSTOM_FORM
export const isStandard = ({ super_type }: Activity) => int(super_type) === STANDARD_FORM
export const isRefused = ({ status }: Application) => String(status) === `${REFUSED}`
export const isReturned = ({ status }: Application) => int(status) === RETURNED

export const maySignUp = ({ is_appliable, is_editable }: SignUpState) =>
  int(is_appliable) > 0 && int(is_editable) > 0

/** The result that a member sees after signing up. A returned application has its own panel. */
export function resultLines({ model, form, selecteds }: ActivityView): string[] {
  if (int(selecteds.is_applied) <= 0 || isReturned(form)) return []
  const { applyDefaultStatus = '', applyDisplayText = '' } = model.data?.config ?? {}
  const isReworded =
    /\d/.test(`${applyDefaultStatus}`) && int(applyDefaultStatus) === int(form.status)
  return isReworded ? [applyDisplayText] : (selecteds.result ?? [])
}

/** Why the option at this index of the sex group cannot be chosen, or an empty string if it can. */
export function sexRefusal({ sex_warning, sex_left, sex_0_warning }: SignUpState, at: number) {
  if (sex_warning) return sex_warning
  return int(sex_left?.[at]) > 0 ? '' : sex_0_warning?.[at] || '名额已满'
}
