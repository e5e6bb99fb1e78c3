import { $mHelper, isOne } from '@/utils'
import { applicantChecks } from './checks'
import { blankEntry, isWithApplicant, PERSON_LABELS, type StaffEntry, verdictOf } from './entry'
import { useApplication } from './useApplication'

/**
 * The member's application at the shop named in a link. Each load shows the shop's latest decision.
 */
export const useStaffApplication = (url: string, link: object | null) =>
  useApplication<StaffEntry>({
    url,
    link,
    holder: 'merchant',
    blank: blankEntry,
    returnsStored: true,
    isOpen: isWithApplicant,
    labels: { ...PERSON_LABELS, sign: ['签名'] },
    checks: ({ name, phone, is_sign, sign }) => [
      ...applicantChecks(name, phone),
      isOne(is_sign) && !sign && '请先签名',
    ],
    saved: '入职申请提交成功！',
    loaded: (entry) => verdictOf(entry) && $mHelper.modal(verdictOf(entry), '申请结果', '关闭'),
  })
