/*
 * Serves a member's verification forms and takes in the filled-in ones. A get picks the categories
 * to show, looks up the member's entry for each with proofOf, and lets entryRecord turn the pair
 * into what the form displays. A put goes straight to handIn, which holds the checks. The state of
 * the identity entry also decides payInfo.
 */
import { personVerify } from '../../../src/api/dating'
import type { VerifyEntry, VerifyOptions } from '../../../src/features/verify/entries'
import type { Module } from '../../core'
import { handIn, proofOf } from './rules'
import { type Category, categories, identity, type Verification } from './samples'

const states = {
  0: { status: '审核中', statusClass: 'text-orange' },
  1: { status: '已认证', statusClass: 'text-green' },
  [-1]: { status: '未通过', statusClass: 'text-red' },
}
const safe = '资料仅用于审核，不会公开'
const warn = '请如实填写，我们将在1个工作日内完成审核'

function entryRecord(mode: string, category: Category, proof?: Verification): VerifyEntry {
  const { from: _, ...open } = category
  // Editable before the first submission and again after a rejection (-1); states 0 and 1 lock the
  // form.
  const isEditable = !proof || proof.state < 0
  // The values are spread into a new object, so masking model.value below leaves the stored ID
  // number whole.
  const model = { options: {}, ...proof?.values, id: proof?.id, mode, warning: proof?.reason }
  // After submission, the ID number is shown only in part.
  if (mode === identity && !isEditable)
    model.value = model.value?.replace(/^(.{4}).*(.{4})$/, '$1**********$2')
  return {
    ...open,
    id: proof?.id,
    ...(proof ? states[proof.state] : { status: '去认证', statusClass: '' }),
    safe,
    warn,
    edit: isEditable ? 1 : 0,
    model,
  }
}

export const verificationsModule: Module = ({ db, form }) => {
  form(personVerify, {
    get(call) {
      const member = call.me()
      const { from, card } = call.query
      // Buying a card only needs the verified identity.
      const asked = [...categories].filter(
        ([mode, category]) =>
          mode === identity || (!card && category.from.includes(from || 'person')),
      )
      const list = Object.fromEntries(
        asked.map(([mode, category]) => [
          mode,
          entryRecord(mode, category, proofOf(db, member, mode)),
        ]),
      )
      // Undefined if nothing was submitted, which makes both listen and payable 0.
      const state = proofOf(db, member, identity)?.state
      const payInfo = {
        listen: state === 0 ? 1 : 0,
        listenTime: 5000,
        payable: state === 1 ? 1 : 0,
      }
      const options: VerifyOptions = { group: { title: '身份认证', safe, warn, payInfo }, list }
      return { options }
    },
    put: (call) => handIn(db, call.me(), call.query.mode, call.body),
  })
}
