import type { Browser, Page } from 'playwright-core'
import { afterAll, inject } from 'vitest'
import { launch } from '../scripts/chromium'
import { loginByPass as signIn } from '../src/api/signIn'

let browser: Browser | undefined
afterAll(() => browser?.close())

export const PHONE = { width: 375, height: 812 }
export const DESK = { width: 1200, height: 800 }

export interface VisitOptions {
  /** the mobile number of a sample member who is signed in */
  as?: string
  size?: { width: number; height: number }
}

/** A new visitor's browser, or a signed-in member's, on a page of the app. */
export async function visit(route = '/', { as, size = PHONE }: VisitOptions = {}): Promise<Page> {
  browser ??= await launch()
  const site = inject('site')
  const context = await browser.newContext({ viewport: size, baseURL: site, hasTouch: true })
  const page = await context.newPage()
  if (as) {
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
  }
  await page.goto(route)
  return page
}
