/*
 * Shows the platform's records as fixed tables, from text message codes to unanswered feedback,
 * with a form for each entry of `actions` below them. A form posts the position of its action in
 * that array; the handler runs the action on the shared `db` and redirects to the page, which
 * carries the result in `done`. The tables are built from `db` at each GET, so they include the
 * change.
 */
import { Hono } from 'hono'
import { csrf } from 'hono/csrf'
import { html, raw } from 'hono/html'
import { type Member, samplePassword } from '../areas/members/samples'
import { actions } from '../backstage'
import { Refusal } from '../core'
import type { Db } from '../db'

/** The local page that shows what only other people see and does what only they do. */
export function backstagePage(db: Db): Hono {
  const app = new Hono()
  // Any web site that is open in the same browser could send these forms.
  app.use(csrf())
  app.get('/backstage', (context) => context.html(page(db, context.req.query('done') ?? '')))
  app.post('/backstage/:action', async (context) => {
    // The page numbers its forms by the same array, so "0" picks the first action. Text such as
    // "abc" gives NaN, finds nothing and ends as a 404. A page opened before the array's order
    // changed would post to another action.
    const action = actions[Number(context.req.param('action'))]
    if (!action) return context.notFound()
    const fields = (await context.req.parseBody()) as Record<string, string>
    let done = `${action.title}：已完成`
    try {
      action.run(db, fields)
    } catch (error) {
      // Only a refusal has a message meant for the user; other errors are passed on.
      if (!(error instanceof Refusal)) throw error
      done = `${action.title}：${error.message}`
    }
    // The message must be encoded, since an "&" in it would end the parameter. The 303 turns the
    // POST into a GET, so reloading does not repeat the action.
    return context.redirect(`/backstage?done=${encodeURIComponent(done)}`, 303)
  })
  return app
}

/**
 * Zero, null, false and an empty staff list all count as not having the role. With `merchant_id`
 * 1, no shops in `staff_of` and only `promoter` set besides, the result is "商家、推广员"; with nothing
 * set, the joined text is empty and the fallback applies.
 */
function rolesOf(member: Member): string {
  const roles = {
    商家: member.merchant_id,
    员工: member.staff_of.length,
    红娘: member.is_datingAgent,
    单身会员: member.is_datingSingle,
    推广员: member.promoter,
    服务商: member.supplier,
    会员卡: member.member_card,
  }
  const held = Object.entries(roles).filter(([, has]) => has)
  return held.map(([role]) => role).join('、') || '普通用户'
}

/**
 * Cells are matched to heads by position alone, so both lists must keep the same order.
 */
const table = (heads: string[], rows: unknown[][]) => html`
<table>
  <tr>${heads.map((head) => html`<th>${head}</th>`)}</tr>
  ${rows.map((row) => html`<tr>${row.map((cell) => html`<td>${cell}</td>`)}</tr>`)}
</table>`

/**
 * `Date` takes milliseconds, and the records hold seconds.
 */
const time = (seconds: number) => new Date(seconds * 1000).toLocaleTimeString('zh-CN')

/**
 * The codes are copied before `reverse`, which works in place and would otherwise reorder the
 * table in `db`. A `use_time` of 0 means an unused code.
 */
const page = (db: Db, done: string) => html`
<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Pomari 本地平台</title>
<style>${raw(`
  body { max-width: 960px; margin: 0 auto; padding: 16px; font: 15px sans-serif; color: #303133 }
  table { width: 100%; border-collapse: collapse } td, th { padding: 6px 8px; text-align: left;
    border-bottom: 1px solid #eee }
  form { display: flex; flex-wrap: wrap; align-items: center; margin: 12px 0 }
  form b { width: 150px } input { width: 190px; margin: 4px 8px 4px 0; padding: 6px } 
  button { padding: 6px 16px } .done { padding: 8px 12px; background: #f0f9eb }
`)}</style>
<h2>Pomari 本地平台</h2>
${done && html`<p class="done">${done}</p>`}
<h3>短信验证码</h3>
${
  db.smsCodes.length
    ? table(
        ['手机号码', '验证码', '用途', '有效至'],
        [...db.smsCodes]
          .reverse()
          .map((sent) => [sent.mobile, sent.code, sent.usage, time(sent.expires_at)]),
      )
    : html`<p>还没有发送验证码</p>`
}
<h3>会员（示例会员的密码：${samplePassword}）</h3>
${table(
  ['编号', '手机号码', '姓名', '身份', '余额'],
  db.members.map((each) => [
    each.id,
    each.mobile,
    each.realname || each.nickname,
    rolesOf(each),
    each.account.user_money.toFixed(2),
  ]),
)}
<h3>订单</h3>
${table(
  ['编号', '会员', '状态', '自提码', '商品编号与售后状态'],
  db.orders.map((each) => [
    each.id,
    each.member_id,
    each.order_status,
    each.pickup?.pickup_code ?? '',
    each.lines.map((line) => `${line.id}：${line.refund_status}`).join('，'),
  ]),
)}
<h3>核销码</h3>
${table(
  ['订单编号', '核销码', '使用时间'],
  db.virtualCodes.map((each) => [
    each.order_id,
    each.code,
    each.use_time ? time(each.use_time) : '未使用',
  ]),
)}
<h3>待回复</h3>
${table(
  ['类别', '编号', '会员', '内容'],
  [
    ...db.opinions.filter((each) => !each.reply).map((each) => ['反馈', each] as const),
    ...db.reports.filter((each) => !each.reply).map((each) => ['举报', each] as const),
  ].map(([kind, each]) => [kind, each.id, each.member_id, each.content]),
)}
<h3>其他人的操作</h3>
${actions.map(
  ({ title, fields }, index) => html`
<form method="post" action="/backstage/${index}">
  <b>${title}</b>
  ${Object.entries(fields).map(
    ([name, label]) => html`<input name="${name}" placeholder="${label}" aria-label="${label}">`,
  )}
  <button>执行</button>
</form>`,
)}
</html>`
