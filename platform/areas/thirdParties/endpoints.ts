/*
 * Signs members in with outside accounts and manages the links between the two. The consent page
 * issues a short-lived code, which enter() redeems: a linked account signs its member in, an
 * unlinked one gets its profile and a longer-lived ticket. Once the person is signed in as a
 * member, authLogin redeems that ticket and stores the link. Codes and tickets are both rows in
 * db.grants, written by grant() and removed by redeem().
 */
import { randomBytes } from 'node:crypto'
import { html, raw } from 'hono/html'
import * as api from '../../../src/api/member'
import * as signInApi from '../../../src/api/signIn'
import { add, findOrRefuse, type Module, now, refuse, remove, text } from '../../core'
import type { Db } from '../../db'
import { signIn } from '../members/record'
import type { OutsideAccount, Provider } from './samples'

/**
 * Lifetimes are in seconds, like now(): five minutes here, thirty for the ticket.
 */
const codeLife = 300
/** long enough to register in the meantime */
const ticketLife = 1800

/**
 * The names that bindings store for each provider, which differ from the provider's own key for
 * weixin.
 */
const clients: Record<Provider, string> = { weixin: 'wechatOP', apple: 'apple' }

/** Creates a key for an outside account that can be used once. */
export function grant(db: Db, account: OutsideAccount, life = codeLife): string {
  // Twelve random bytes give 16 characters that need no escaping in a URL.
  const key = randomBytes(12).toString('base64url')
  db.grants.push({ key, account_id: account.id, expires_at: now() + life })
  return key
}

/**
 * Removes the key before returning its account, so a second attempt with the same key is refused.
 */
function redeem(db: Db, key: unknown): OutsideAccount {
  const found = db.grants.find((each) => each.key === text(key))
  // The end is exclusive: a key made at 1000 with a life of 300 works up to 1299.
  if (!found || found.expires_at <= now()) refuse('授权已失效，请重新授权')
  remove(db.grants, found)
  return findOrRefuse(db.outsideAccounts, found.account_id)
}

/**
 * Signs in the member linked to an outside account, or returns the profile of an unlinked account.
 */
function enter(db: Db, key: unknown) {
  // Checked before redeeming, so a refusal here doesn't use up the key.
  if (db.settings.close_third_party_login === '1') refuse('暂未开放第三方登录')
  const account = redeem(db, key)
  const bound = db.bindings.find((each) => each.oauth_client_user_id === account.id)
  // Without a binding, or if its member no longer exists, this is undefined and the account is
  // treated as unlinked.
  const member = db.members.find((each) => each.id === bound?.member_id)
  if (member) return { login: true, user_info: signIn(db, member) }
  const { nickname, sex, headimgurl } = account
  // The app sends the profile back to link the account. The ticket proves that it was issued here.
  const ticket = grant(db, account, ticketLife)
  // The app expects the account's id as `user` for apple and as `openid` for weixin.
  const id = account.provider === 'apple' ? { user: account.id } : { openid: account.id }
  return { login: false, user_info: { ...id, nickname, sex, headimgurl, ticket } }
}

/**
 * Parses a URL on this site, or returns undefined. It checks the result, as "/.//host" becomes
 * "//host".
 */
function ownPage(address: string): URL | undefined {
  // A placeholder origin, needed only to resolve the path and to notice when the result leaves it.
  const site = 'http://local'
  // "//host" passes the first test too, but resolves to another origin and fails below. canParse
  // avoids the exception that the constructor would throw.
  if (!address.startsWith('/') || !URL.canParse(address, site)) return
  const target = new URL(address, site)
  return target.origin === site && !target.pathname.startsWith('//') ? target : undefined
}

export const thirdPartiesModule: Module = ({ db, get, post, del }) => {
  post(signInApi.thirdPartyWechatOpenPlatform, ({ query }) => enter(db, query.code))
  post(signInApi.thirdPartyApple, ({ body }) => enter(db, body.identityToken))
  // Differs from the other two sign-ins only in wrapping an unlinked profile in `original`.
  get(signInApi.wechatH5Login, ({ query }) => {
    const { login, user_info } = enter(db, query.code)
    return { login, user_info: login ? user_info : { original: user_info } }
  })

  post(signInApi.authLogin, (call) => {
    const member = call.me()
    // The ticket is spent even if the link is refused below; another attempt needs a new one.
    const account = redeem(db, call.body.ticket)
    // An outside account has at most one link, as enter() uses the first it finds. A member may
    // have several.
    if (db.bindings.some((each) => each.oauth_client_user_id === account.id))
      refuse('该账号已绑定其他用户', 409)
    add(db.bindings, {
      member_id: member.id,
      oauth_client: clients[account.provider],
      oauth_client_user_id: account.id,
      nickname: account.nickname,
      head_portrait: account.headimgurl,
      updated_at: now(),
    })
  })

  get(api.thirdPartyAuthList, (call) => call.page(call.mine(db.bindings)))
  // Searching only the member's own links means that someone else's id is refused.
  del(api.thirdPartyAuthDelete, (call) => {
    remove(db.bindings, findOrRefuse(call.mine(db.bindings), call.query.id))
  })

  // Stands in for the provider's consent screen. It redirects to `redirect` with a code, or posts
  // the result to the window that opened it.
  get('/local/consent', ({ query, context }) => {
    const accounts = db.outsideAccounts.filter((each) => each.provider === query.provider)
    return context.html(consentPage(accounts, query.redirect ?? '', query.state ?? ''))
  })
  post('/local/consent', ({ body, context }) => {
    // The cancel button has no name, so no account is sent and no code is created.
    const account = db.outsideAccounts.find((each) => each.id === body.account)
    const state = text(body.state)
    const code = account && grant(db, account)
    // Without a usable redirect this is undefined, and the result goes to the opening window
    // instead.
    const target = ownPage(text(body.redirect))
    if (target) {
      // After a cancellation the app gets `state` without a code.
      if (code) target.searchParams.set('code', code)
      target.searchParams.set('state', state)
      // Leaves out the placeholder origin, so the browser stays on the current host.
      return context.redirect(target.pathname + target.search)
    }
    const answer = !code
      ? { state, error: '用户取消了授权' }
      : account.provider === 'apple'
        ? { state, appleInfo: { user: account.id, identityToken: code } }
        : { state, code }
    // an unescaped "<" could end the script element
    const record = JSON.stringify(answer).replace(/</g, '\\u003c')
    // Works in a popup through `opener` and in a frame through `parent`. The target origin keeps
    // the browser from delivering the code to a window of another site.
    return context.html(
      `<script>(opener || parent).postMessage(${record}, location.origin); close()</script>`,
    )
  })
}

/**
 * The html template escapes the values put into it, but raw() does not, so keep request or account
 * data out of the style and script blocks. In the script, fetch follows the redirect, and the
 * `url` of its response is the app's page with the code.
 */
const consentPage = (accounts: OutsideAccount[], redirect: string, state: string) => html`
<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>授权登录</title>
<style>${raw(`
  body { margin: 0; padding: 48px 24px; font: 16px sans-serif; text-align: center }
  button { display: flex; align-items: center; width: 100%; margin: 12px 0; padding: 12px;
    border: 1px solid #ddd; border-radius: 8px; background: #fff; font: inherit }
  img { width: 40px; height: 40px; margin-right: 12px; border-radius: 50% }
  .no { justify-content: center; border: 0; color: #888 }
`)}</style>
<form method="post">
  <h3>Pomari 申请使用您的账号登录</h3>
  <input type="hidden" name="redirect" value="${redirect}">
  <input type="hidden" name="state" value="${state}">
  ${accounts.map(
    (account) => html`<button name="account" value="${account.id}">
      <img src="${account.headimgurl}" alt="">以“${account.nickname}”的身份同意</button>`,
  )}
  <button class="no">取消</button>
</form>
<script>${raw(`
  // If the app navigated to this screen, replace it so that the back button does not return here.
  const form = document.forms[0]
  if (form.redirect.value)
    for (const button of form.querySelectorAll('button'))
      button.onclick = async (event) => {
        event.preventDefault()
        const body = new URLSearchParams(new FormData(form))
        if (button.name) body.set(button.name, button.value)
        location.replace((await fetch(location.href, { method: 'POST', body })).url)
      }
`)}</script>
</html>`
