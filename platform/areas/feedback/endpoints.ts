/*
 * Lets members send feedback and reports and read their own. Both kinds have the same row type and
 * share `create`, but they live in separate tables. Replies are not written here; a new row starts
 * with an empty one.
 */
import * as api from '../../../src/api/member'
import { add, type Call, findOrRefuse, type Module, now, text } from '../../core'
import { readPictures } from '../../fields'
import type { Opinion } from './samples'

const types = [
  { value: 1, name: '违法违规' },
  { value: 2, name: '色情低俗' },
  { value: 3, name: '诈骗信息' },
  { value: 4, name: '侵犯隐私' },
  { value: 101, name: '其他' },
]
const quickTexts = [
  '内容涉嫌违法违规，请核实',
  '内容低俗，希望尽快删除',
  '对方以各种理由要求转账',
  '照片未经本人同意',
]

export const feedbackModule: Module = ({ db, get, post }) => {
  // A missing or non-numeric `mode` becomes 1 and `mode_id` becomes 0, so feedback that refers to
  // no record can leave them out.
  const create = (rows: Opinion[], call: Call) => {
    const { body } = call
    add(rows, {
      member_id: call.me().id,
      type: text(body.type),
      content: text(body.content),
      covers: readPictures(body.covers),
      contact_way: text(body.contact_way),
      mode: Number(body.mode) || 1,
      mode_id: Number(body.mode_id) || 0,
      reply: '',
      created_at: now(),
    })
  }

  get(api.opinionList, (call) => call.page(call.mine(db.opinions).reverse()))
  // The search covers the caller's rows, so another member's id is refused like an unknown one.
  get(api.opinionDetail, (call) => findOrRefuse(call.mine(db.opinions), call.query.id))
  post(api.opinionCreate, (call) => create(db.opinions, call))

  get(api.reportList, (call) => ({
    models: call.page(call.mine(db.reports).reverse()),
    menuDisplay: db.display,
  }))
  get(api.reportDetail, (call) => findOrRefuse(call.mine(db.reports), call.query.id))
  post(api.reportCreate, (call) => create(db.reports, call))
  get(api.reportType, () => ({ type: types, text: quickTexts }))
}
