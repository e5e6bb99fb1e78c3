/*
 * Serves the contract templates that a shop may use, and lets it add, copy and edit its own. Rows
 * with `merchant_id` 0 are shared by all shops. Lookups start from `templatesFor`, which covers
 * all of the member's shops, and `usable` narrows that to the current one. A shop gets an editable
 * version of a shared template by copying it, since `put` refuses to edit the shared row.
 */
import * as shop from '../../../src/api/shop'
import { blankContract, partyFields } from '../../../src/features/contract/contract'
import { add, type Call, findOrRefuse, type Module, refuse, text } from '../../core'
import type { Db } from '../../db'
import { readFlag } from '../../fields'
import { worksFor } from '../staff/rules'
import { sentTexts } from './rules'

/** The templates of the platform and of the member's shops, newest first. */
export const templatesFor = (db: Db, call: Call) => {
  const me = call.me()
  return db.contractTemplates
    .filter(({ merchant_id }) => !merchant_id || worksFor(db, me, merchant_id))
    .reverse()
}

function sentTemplate({ body }: Call) {
  if (!text(body.title)) refuse('请填写合同名称')
  const fields = [
    'title',
    'money',
    'content',
    'sign_b',
    'sign_b_date',
    ...partyFields('b'),
  ] as const
  return { ...sentTexts(body, fields), status: readFlag(body.status) }
}

/** The templates for a shop's contracts. */
export const templatesModule: Module = ({ db, get, form }) => {
  const usable = (call: Call) => {
    const { id } = call.myShop()
    return templatesFor(db, call).filter(({ merchant_id }) => [0, id].includes(merchant_id))
  }
  const one = (call: Call) => findOrRefuse(usable(call), call.query.id)

  get(shop.contracts, (call) => call.page(usable(call)))
  get(shop.contractTmpls, (call) => call.page(usable(call)))
  get(shop.contractDetail, (call) => {
    // Searches the templates of all the member's shops, so a template of another of their shops
    // opens too.
    const model = findOrRefuse(templatesFor(db, call), call.query.id)
    return { model, title: model.title }
  })
  get(shop.contractCopy, (call) => {
    const { id, title, mobile } = call.myShop()
    const template = one(call)
    // A shared template names no shop, so the copy gets this shop's name and phone as party B. For
    // a shop's own template `own` is false, which spreads to nothing.
    const own = !template.merchant_id && { name_b: title, name_b_phone: mobile }
    return add(db.contractTemplates, { ...template, ...own, merchant_id: id }).id
  })
  form(shop.contractEdit, {
    get: one,
    post: (call) =>
      add(db.contractTemplates, {
        ...blankContract(),
        ...sentTemplate(call),
        merchant_id: call.myShop().id,
      }),
    put(call) {
      const template = one(call)
      if (!template.merchant_id) refuse('系统模板不可编辑', 403)
      return Object.assign(template, sentTemplate(call))
    },
  })
}
