import * as api from '../../../src/api/contract'
import {
  PARTIES,
  type Party,
  partyFields,
  type TextField,
} from '../../../src/features/contract/contract'
import { add, type Call, findOrRefuse, type Module, refuse } from '../../core'
import { contractRecord, revise, sentSignatures, sentSwitches, sentTexts } from './rules'
import { fromTemplate, type MemberContract } from './samples'
import { templatesFor } from './templates'

/** The fields that each party fills in. */
const ROWS: Record<Party, TextField[]> = {
  a: [...partyFields('a')],
  b: [...partyFields('b'), 'money', 'money_text', 'remark'],
}

/** Contracts between members. */
export const memberContractsModule: Module = ({ db, get, post }) => {
  const mine = (call: Call) => {
    const { id } = call.me()
    return db.memberContracts.filter((each) =>
      [each.member_id, each.member_a_id, each.member_b_id].includes(id),
    )
  }
  const roles = (call: Call, contract: MemberContract) => ({
    isOwner: contract.member_id === call.me().id,
    parties: PARTIES.filter((party) => contract[`member_${party}_id`] === call.me().id),
  })

  /**
   * Assigns a party to the member with the phone number that was entered. The owner stays a party
   * even if the number belongs to nobody, such as a landline.
   */
  function handOver(contract: MemberContract, party: Party, phone?: string) {
    if (phone === undefined || phone === contract[`name_${party}_phone`]) return
    const holder = `member_${party}_id` as const
    const named = db.members.find(({ mobile }) => mobile && mobile === phone.trim())
    if (named || contract[holder] !== contract.member_id) contract[holder] = named?.id ?? 0
  }

  get(api.contracts, (call) => call.page(mine(call).reverse()).map(contractRecord))
  get(api.contractsTemplate, (call) => call.page(templatesFor(db, call)))
  get(api.contractCopy, (call) => {
    const template = findOrRefuse(templatesFor(db, call), call.query.id)
    if (!template.status) refuse('该模板已禁用')
    const { id, realname, mobile } = call.me()
    return add(db.memberContracts, {
      // Do not copy the shop's signature from the template.
      ...fromTemplate({ ...template, sign_b: '' }),
      name_a: realname,
      name_a_phone: mobile,
      member_id: id,
      member_a_id: id,
      member_b_id: 0,
    }).id
  })

  get(api.contractPersonEdit, (call) => {
    const contract = mine(call).find(({ id }) => String(id) === call.query.id)
    if (!contract) return { config: { error: '协议不存在，或您无权查看' } }
    const { isOwner, parties } = roles(call, contract)
    const [member_a_id, member_b_id] = PARTIES.map((party) => Number(parties.includes(party)))
    const config = { text: '提示', member_id: Number(isOwner), member_a_id, member_b_id }
    return { model: contractRecord(contract), config }
  })

  post(api.contractPersonEdit, (call) => {
    const { body } = call
    const contract = findOrRefuse(mine(call), call.query.id)
    const { isOwner, parties } = roles(call, contract)
    const rules = isOwner && !!contract.status
    // The owner controls the lock switches, and may unlock, fill and lock a side in one save.
    const open = PARTIES.filter((party) => rules || contract[`status_${party}`])
    const filled = open.filter((party) => isOwner || parties.includes(party))
    if (!filled.length) refuse('已锁定，无法修改！', 403)

    const changes = sentTexts(
      body,
      filled.flatMap((party) => ROWS[party]),
    )
    if (rules) Object.assign(changes, sentTexts(body, ['content']), sentSwitches(body))
    if (isOwner)
      for (const party of PARTIES) handOver(contract, party, changes[`name_${party}_phone`])
    // A member who has handed a side to somebody else can no longer sign for it.
    const writers = roles(call, contract).parties.filter((party) => open.includes(party))
    revise(contract, { ...changes, ...sentSignatures(body, writers) })
  })
}
