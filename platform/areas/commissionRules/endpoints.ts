/*
 * Serves commission rules and the applications made for them. Shops manage their rules through
 * rulesModule, while applicationsModule covers both the staff's review and the member's own form
 * behind a rule's link. An application starts with a copy of the rule's figures, which staff may
 * then change for that member. Both ways of creating one look for an existing application first,
 * so that a member has one per rule.
 */
import { applyRule } from '../../../src/api/member'
import * as api from '../../../src/api/shop'
import { add, type Call, inShop, type Module, now, refuse, text } from '../../core'
import { readFlag, readMobile, readName } from '../../fields'
import { expiredLink, linkedBy, memberByMobile, shopRow } from '../staff/applying'
import type { CommissionRule, Figures, RuleAuth } from './samples'

/** The commission figures in a request. Missing ones keep their value from `before`. */
function readFigures(body: Call['body'], before?: Figures): Figures {
  function read(name: keyof Figures, label: string, most = 1e8) {
    const figure = text(body[name] ?? before?.[name])
    // An empty figure passes as not set. "12.5" is accepted, while "12.345", "-1" and a percentage
    // of 100.5 are refused.
    const isSound = /^(\d+(\.\d{1,2})?)?$/.test(figure) && Number(figure) <= most
    return isSound ? figure : refuse(`${label}不正确`)
  }
  return {
    base_money: read('base_money', '基础卖价'),
    base_commission: read('base_commission', '基础分佣'),
    over_percent: read('over_percent', '超标比例', 100),
  }
}

export const rulesModule: Module = ({ db, get, form }) => {
  function productOf({ product_id }: CommissionRule) {
    const product = db.products.find(({ id }) => id === product_id)
    // A product that no longer exists gives undefined, so the rule can still be listed and opened.
    return product && { id: product.id, name: product.name }
  }

  // Reads the whole form for both creating and editing. No earlier figures are passed to
  // readFigures, so an edit has to send them again.
  function readRule(call: Call) {
    const { body } = call
    const merchant_id = call.myShop().id
    // The product must belong to the same shop as the rule, so another shop's product id is
    // refused like an unknown one.
    const product = db.products.find(
      (each) => each.id === Number(body.product_id) && each.merchant_id === merchant_id,
    )
    return {
      merchant_id,
      title: text(body.title) || refuse('请填写规则名称'),
      product_id: product?.id ?? refuse('请选择关联商品'),
      ...readFigures(body),
      status: readFlag(body.status),
      update_at: now(),
    } satisfies Partial<CommissionRule>
  }

  get(api.productCommisstionTmpl, (call) => {
    const shop = call.myShop()
    const rules = inShop(db.commissionRules, shop.id).reverse()
    return call.page(rules).map((rule) => ({ ...rule, product: productOf(rule) }))
  })

  form(api.productCommisstionTmplEdit, {
    get(call) {
      const model = shopRow(call, db.commissionRules, call.query.id)
      return { model, selectedProduct: productOf(model) }
    },
    post: (call) => add(db.commissionRules, { ...readRule(call), create_at: now() }),
    // The form is read completely before anything is assigned, so a refused field leaves the
    // stored rule unchanged.
    put: (call) => Object.assign(shopRow(call, db.commissionRules, call.query.id), readRule(call)),
  })
}

export const applicationsModule: Module = ({ db, get, put, form }) => {
  // A visitor who isn't signed in has no member id and matches no application.
  const authOf = (rule: CommissionRule, memberId?: number) =>
    db.ruleAuths.find((auth) => auth.rule_template_id === rule.id && auth.member_id === memberId)

  // Copies the figures, so later changes to the rule don't affect existing applications. The name,
  // mobile and other applicant fields must be added by the caller.
  const newAuth = (rule: CommissionRule, member_id: number) => ({
    merchant_id: rule.merchant_id,
    member_id,
    rule_template_id: rule.id,
    ...readFigures({}, rule),
    state: 2 as const,
    create_at: now(),
  })

  // Leaves out the state and the figures, which only staff may set.
  const readApplicant = (model: Call['body']) =>
    ({
      realname: readName(model.realname),
      mobile: readMobile(model.mobile),
      title: text(model.title),
      status: readFlag(model.status),
      update_at: now(),
    }) satisfies Partial<RuleAuth>

  // A state of "1" or "2" is kept as a number. Anything else, including a missing state, becomes
  // 0, which means rejected.
  const readReview = (body: Call['body'], before: Figures) => ({
    ...readApplicant(body),
    ...readFigures(body, before),
    state: ([1, 2] as const).find((state) => state === Number(body.state)) ?? (0 as const),
  })

  get(api.commissionRuleAuths, (call) => {
    if (!call.query.id) return { plans: [] }
    const book = shopRow(call, db.commissionRules, call.query.id)
    const auths = db.ruleAuths.filter((auth) => auth.rule_template_id === book.id).reverse()
    return { book, plans: call.page(auths) }
  })

  put(api.commissionRuleAuthAdminEdit, (call) => {
    const { query, body } = call
    // With an id, staff edit an existing application. Without one, they add a member to a rule by
    // mobile number.
    if (query.id) {
      const auth = shopRow(call, db.ruleAuths, query.id)
      return Object.assign(auth, readReview(body, auth))
    }
    const rule = shopRow(call, db.commissionRules, body.book_id)
    const member = memberByMobile(db, body.mobile)
    if (authOf(rule, member.id)) refuse('对方已在列表中，请直接修改', 409)
    // The review is spread last, so the state and figures that staff enter replace the defaults
    // from newAuth.
    return add(db.ruleAuths, { ...newAuth(rule, member.id), ...readReview(body, rule) })
  })

  // Returns undefined if the link leads to no rule. The form then opens empty, while sending it is
  // refused as expired.
  function offered(link?: Call['body']) {
    const rule = linkedBy(db.commissionRules, link)
    // A disabled rule gets its own message, because the one for an expired link says to scan again.
    return rule && !rule.status ? refuse('该分佣规则已停用，请联系商家', 409) : rule
  }

  form(applyRule, {
    get({ query, viewer }) {
      const rule = offered(query)
      // The form opens without signing in, but then has no earlier application to show.
      return rule ? { tmpl: { id: rule.id }, model: authOf(rule, viewer?.id) } : { tmpl: [] }
    },
    post(call) {
      const member = call.me()
      const rule = offered(call.body.option) ?? expiredLink()
      const sent = readApplicant(call.body.model ?? {})
      const held = authOf(rule, member.id)
      // A rejected application goes back into review. An approved one stays approved.
      if (held) Object.assign(held, sent, { state: held.state || 2 })
      else add(db.ruleAuths, { ...newAuth(rule, member.id), ...sent })
    },
  })
}
