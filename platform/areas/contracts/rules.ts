import {
  type Contract,
  PARTIES,
  type Party,
  TEXTS,
  type TextField,
} from '../../../src/features/contract/contract'
import { type Call, now, text } from '../../core'
import { readFlag } from '../../fields'
import type { Agreement } from './samples'

/**
 * Reads these fields from a request. A save replaces the record, so missing fields become empty.
 */
export const sentTexts = (body: Call['body'], fields: readonly TextField[]): Partial<Contract> =>
  Object.fromEntries(
    fields.map((name) => [name, typeof body[name] === 'string' ? body[name] : text(body[name])]),
  )

export const sentSwitches = ({ status_a, status_b }: Call['body']) => ({
  status_a: readFlag(status_a),
  status_b: readFlag(status_b),
})

/** Only a party itself can sign, but anybody who may edit can clear its signature. */
export const sentSignatures = (body: Call['body'], signers: readonly Party[]) =>
  sentTexts(
    body,
    PARTIES.filter((party) => signers.includes(party) || !body[`sign_${party}`]).flatMap(
      (party) => [`sign_${party}`, `sign_${party}_date`] as const,
    ),
  )

const SENT = ['id', ...TEXTS, 'status', 'status_a', 'status_b', 'updated_at', 'data'] as const

export const contractRecord = (contract: Agreement) =>
  Object.fromEntries(SENT.map((name) => [name, contract[name]]))

/** Stores changes as a new version. */
export function revise(contract: Agreement, changes: Partial<Contract>) {
  const before = JSON.stringify(contract)
  Object.assign(contract, changes)
  // Two changes within one second still get different versions.
  if (JSON.stringify(contract) !== before)
    contract.updated_at = Math.max(now(), contract.updated_at + 1)
}
