/*
 * Lets members list, read, create, change and delete their own invoice titles. Rows are looked up
 * among `call.mine`, so another member's id is refused like an unknown one.
 */
import * as api from '../../../src/api/member'
import { add, type Call, findOrRefuse, type Module, refuse, remove, text } from '../../core'
import { readFlag } from '../../fields'
import type { Invoice } from './samples'

export const invoicesModule: Module = ({ db, get, post, put, del }) => {
  const save = (call: Call, invoice: Invoice) => {
    const { body } = call
    // Anything but 1 counts as a person.
    const type = Number(body.type) === 1 ? 1 : 2
    const title = text(body.title) || refuse('发票抬头不能为空')
    const duty_paragraph = text(body.duty_paragraph)
    // The last refusal comes before the first write, so rejected input leaves the present default
    // as it was.
    if (type === 1 && !duty_paragraph) refuse('发票税号不能为空')
    const is_default = readFlag(body.is_default)
    // A member has at most one default title.
    if (is_default) for (const other of call.mine(db.invoices)) other.is_default = 0
    Object.assign(invoice, {
      type,
      title,
      duty_paragraph,
      address: text(body.address),
      is_default,
    })
  }

  get(api.invoiceList, (call) => call.page(call.mine(db.invoices)))
  get(api.invoiceDetail, (call) => findOrRefuse(call.mine(db.invoices), call.query.id))
  post(api.invoiceCreate, (call) => {
    // Added after `save`, so a refused title never enters the table.
    const invoice = { member_id: call.me().id } as Invoice
    save(call, invoice)
    add(db.invoices, invoice)
  })
  put(api.invoiceUpdate, (call) => save(call, findOrRefuse(call.mine(db.invoices), call.query.id)))
  del(api.invoiceDel, (call) =>
    remove(db.invoices, findOrRefuse(call.mine(db.invoices), call.query.id)),
  )
}
