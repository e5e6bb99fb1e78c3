import dayjs from 'dayjs'
import { smallToBig } from '../../../src/features/contract/capitals'
import { blankContract, type Contract } from '../../../src/features/contract/contract'
import { money } from '../../amounts'
import { now, today } from '../../core'
import { orders } from '../orders/samples'

/** A contract template. `merchant_id` is 0 for the platform's own. */
export interface Template extends Contract {
  merchant_id: number
}

/** A contract that two parties sign. */
export interface Agreement extends Contract {
  updated_at: number
}

/** A contract between a shop and an order's buyer. A preset order's contract has no buyer yet. */
export interface OrderContract extends Agreement {
  merchant_id: number
  order_id: number
}

/**
 * A contract created by a member. Its parties are the members whose phone numbers the owner
 * entered.
 */
export interface MemberContract extends Agreement {
  member_id: number
  member_a_id: number
  member_b_id: number
}

const clauses = (...parts: [heading: string, text: string][]) =>
  parts
    .map(([heading, text], at) => `<h3>第${'一二三四'[at]}条 ${heading}</h3><p>${text}</p>`)
    .join('')

const dispute: [string, string] = [
  '争议解决',
  '因本合同发生争议，双方应友好协商；协商不成的，可向服务地人民法院起诉。',
]
const banquet = clauses(
  [
    '服务内容',
    '乙方按本合同所列日期、时段和地点为甲方提供场地及宴会服务，并于开席前两小时完成布置。',
  ],
  ['付款方式', '甲方签约时支付定金，余款于服务日前三日付清。桌数以服务日前七日甲方确认的为准。'],
  [
    '变更与取消',
    '甲方可于服务日前三十日免费改期一次。甲方取消的，定金不予退还；乙方无法履约的，应双倍返还定金。',
  ],
  dispute,
)
const photos = clauses(
  ['拍摄安排', '乙方按约定的日期和地点完成拍摄，遇恶劣天气由双方协商改期。'],
  ['交付', '乙方于拍摄后三十日内交付全部底片和精修照片。未经甲方书面同意，乙方不得公开使用。'],
  dispute,
)
const hire = clauses(
  ['工作内容', '乙方按甲方的安排完成婚礼当天的主持、化妆或其他约定的服务。'],
  ['报酬', '甲方于服务结束后三日内一次付清报酬。'],
  dispute,
)

const hotel = {
  name_b: '南京锦绣花园酒店有限公司',
  name_b_agent: '吴婷',
  name_b_phone: '13800000004',
  name_b_address: '南京市玄武区玄武湖畔',
}

export function contractTemplates(): Template[] {
  const template = (id: number, merchant_id: number, title: string, content: string) => ({
    ...blankContract(),
    id,
    merchant_id,
    title,
    content,
    status: 1,
  })
  return [
    template(1, 0, '婚宴服务合同', banquet),
    template(2, 0, '婚礼摄影服务合同', photos),
    template(3, 0, '婚礼人员劳务协议', hire),
    { ...template(4, 1, '草坪婚礼场地合同', banquet), ...hotel, money: '12800' },
  ]
}

/** A new contract with a template's text, which both parties can edit. */
export const fromTemplate = (template: Template): Agreement => ({
  ...structuredClone(template),
  status: 1,
  status_a: 1,
  status_b: 1,
  updated_at: now(),
  money_text: smallToBig(template.money),
  sign_b_date: template.sign_b && today(),
  data: {
    contractItem: [{ title: template.title }],
    sign: [
      { name: 'contact', user: 'a', isinput: 1, label: '当天联系人', value: '' },
      { name: 'sign_a', user: 'a' },
      { name: 'sign_a_i', user: 'a' },
    ],
  },
})

/** The amount fields of a contract: the first payment and the rest, given in cents. */
export function amountsOf(first: number, rest: number) {
  const [pre_money, whole] = [money(rest ? first : 0), money(first + rest)]
  return {
    pre_money,
    pre_money_text: smallToBig(pre_money),
    money: whole,
    money_text: smallToBig(whole),
  }
}

export function contracts(): OrderContract[] {
  return orders()
    .filter((order) => order.contract_count)
    .map(({ id, merchant_id, order_sn, pay, rest, receiver }, at) => ({
      ...fromTemplate(contractTemplates()[3]),
      ...amountsOf(pay, rest),
      id: at + 1,
      merchant_id,
      order_id: id,
      order_sn,
      date: dayjs().add(60, 'day').format('YYYY-MM-DD'),
      ampms: '晚宴',
      location_name: '星空草坪',
      name_a: receiver?.realname ?? '',
      name_a_phone: receiver?.mobile ?? '',
    }))
}

export const memberContracts = (): MemberContract[] => [
  {
    ...fromTemplate(contractTemplates()[2]),
    id: 1,
    member_id: 1,
    member_a_id: 1,
    member_b_id: 8,
    money: '1800',
    money_text: '壹仟捌佰元整',
    remark: '婚礼当天灯光与音响执行',
    name_a: '林晓雨',
    name_a_phone: '13800000001',
    name_b: '郑国华',
    name_b_phone: '13800000008',
  },
]
