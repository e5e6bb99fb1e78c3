import { withQuery } from '@/kit'

/** The route of an agreement. `field` is the name of its site setting. */
const agreement = (field: string, title: string) =>
  withQuery('/pages/set/about/detail', { field, title })

export const AGREEMENTS = {
  protocol: agreement('protocol_register', '用户协议'),
  policy: agreement('protocol_privacy', '隐私协议'),
  merchant: agreement('merchant_register_protocol', '入驻协议'),
  convention: agreement('protocol_convention', '婚嫁行业自律公约'),
  recharge: agreement('protocol_recharge', '充值协议'),
  promoter: agreement('protocol_promoter', '分销服务协议'),
}
