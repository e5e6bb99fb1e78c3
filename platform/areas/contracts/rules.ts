import {
  type Contract,
  differ,
  isOtherDeal,
  PARTIES,
  type Party,
  partyFields,
  type TextField,
} from '../../../src/features/contract/contract'
import { type Call, now, refuse, text, today } from '../../core'
import { readFlag } from '../../fields'
import type { Agreement } from './samples'

export const SIGNATURES = { a: ['sign_a', 'sign_a_i'], b: ['sign_b'] } as const

/** Those of these fields that a request holds. */
export const sentTexts = (body: Call['body'], fields: readonly TextField[]): Partial<Contract> =>
  Object.fromEntries(
    fields
      .filter((name) => name in body)
      // A text that comes back untouched must not count as changed.
      .map((name) => [name, typeof body[name] === 'string' ? body[name] : text(body[name])]),
  )

export const sentSwitches = ({ status_a, status_b }: Call['body']) => ({
  status_a: readFlag(status_a),
  status_b: readFlag(status_b),
})

export function checkVersion(contract: Agreement, { updated_at }: Call['body']) {
  if (text(updated_at) !== String(contract.updated_at)) refuse('合同已被修改，请重新阅读', 409)
}

export function contractRecord({ former: _, ...record }: Agreement): Contract {
  return record
}

/**
 * Writes changes, made by these parties. A signature counts for the terms that stood when it was
 * given: with other terms, another partner, or another's change of its party's rows, it ends, and
 * the signed state is kept in `former`. No request removes a signature, and its day is the platform's.
 */
export function revise(
  contract: Agreement,
  changes: Partial<Contract>,
  writers: readonly Party[] = [],
) {
  const before = structuredClone(contractRecord(contract))
  Object.assign(contract, changes)
  let isSuperseded = false
  for (const party of PARTIES) {
    const isRewritten = !writers.includes(party) && differ(before, contract, partyFields(party))
    const hasEnded = isRewritten || isOtherDeal(before, contract, party)
    const day = `sign_${party}_date` as const
    for (const name of SIGNATURES[party]) {
      const isNew = !!contract[name] && contract[name] !== before[name]
      if (isNew) contract[day] = today()
      else contract[name] = hasEnded ? '' : before[name]
      isSuperseded ||= !!before[name] && contract[name] !== before[name]
    }
    if (!SIGNATURES[party].some((name) => contract[name])) contract[day] = ''
  }
  if (isSuperseded) contract.former.push(before)
  // Two changes in one second are still two versions.
  if (JSON.stringify(contractRecord(contract)) !== JSON.stringify(before))
    contract.updated_at = Math.max(now(), contract.updated_at + 1)
}
