import type { Browser, BrowserContext } from 'playwright-core'
import { loginByPass as signIn } from '../src/api/signIn'

export const PHONE = { width: 375, height: 812 }
export const DESK = { width: 1200, height: 800 }

export interface VisitOptions {
  /** the mobile number of a sample member who is signed in */
  as?: string
  size?: { width: number; height: number }
  /** a computer with a mouse and no touch screen */
  mouse?: boolean
}

/** A new browser context for the app at `site`, as a visitor or as a signed-in member. */
export async function newVisitor(
  browser: Browser,
  site: string,
  { as, size = PHONE, mouse = false }: VisitOptions,
): Promise<BrowserContext> {
  const context = await browser.newContext({ viewport: size, baseURL: site, hasTouch: !mouse })
  if (!as) return context
  const answer = await context.request.post(`/api${signIn}`, {
    data: { mobile: as, password: 'pomari123' },
  })
  const record = (await answer.json()).data
  await context.addInitScript((user) => {
    if (localStorage.getItem('pomari:user')) return
    localStorage.setItem('pomari:user', JSON.stringify(user))
    localStorage.setItem('pomari:accessToken', JSON.stringify(user.access_token))
    localStorage.setItem('pomari:userInfo', JSON.stringify(user.member))
  }, record)
  return context
}
