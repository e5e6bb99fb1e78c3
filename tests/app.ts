import { afterAll, expect, vi } from 'vitest'
import { createApp, nextTick, type App as VueApp } from 'vue'
import App from '@/App.vue'
import { install } from '@/install'
import { startKit, useStack } from '@/kit'
import NotAvailable from '@/kit/NotAvailable.vue'
import { loadPage } from '@/load'
import { registry } from '@/pages'
import { $mRouter, $mStore } from '@/utils'
import { signIn } from '../platform/areas/members/record'
import { memberWith } from './samples'
import { clearPage, loseNextAnswer, pending, platform } from './setup'

let app: VueApp | undefined

export interface OpenOptions {
  /** the mobile number of a sample member who is signed in */
  as?: string
}

/** Starts the app for a visitor or a sample member and opens a page of it. */
export async function open(route: string, { as }: OpenOptions = {}) {
  close()
  $mStore.logout()
  if (as) $mStore.login(signIn(platform.db, memberWith(as)))
  const stack = startKit({ registry, load: loadPage, missing: NotAvailable })
  app = createApp(App)
  install(app)
  app.mount(document.body.appendChild(document.createElement('div')))
  await settled()
  if (stack.current.value?.route !== route) $mRouter.push({ route })
  await settled()
  return page
}

export function close() {
  if (!app) return
  for (const shut of [...useStack().overlays]) shut()
  app.unmount()
  app = undefined
  clearPage()
}

// Neither timers nor code that is still loading may outlive the test's window.
afterAll(async () => {
  close()
  await vi.dynamicImportSettled()
})

/** Waits until no request runs and the page in view is drawn. */
export async function settled() {
  let calm = 0
  await vi.waitFor(
    async () => {
      await nextTick()
      const drawn = useStack().current.value?.component.value
      calm = drawn && !pending() ? calm + 1 : 0
      if (calm < 3) throw new Error('The page is still busy')
    },
    { timeout: 15_000, interval: 5 },
  )
}

const CLOSED_DIALOG = '.van-dialog[style*="display: none"], .van-dialog-bounce-leave-active'

const view = () => {
  const path = useStack().current.value?.entry.path
  // A list may lie under its own form, which has opened it again as a picker.
  return [...document.querySelectorAll(`[data-page="${path}"]`)].pop() as HTMLElement
}

/** What a person sees and does on the page in view, popups and dialogs included. */
export const page = {
  get path() {
    return useStack().current.value?.entry.path
  },
  get query() {
    return useStack().current.value?.query
  },
  /** The one dialog keeps its last text when it is closed, also that of an earlier test. */
  text: () =>
    [...document.body.children]
      .filter((each) => !each.matches(CLOSED_DIALOG))
      .map((each) => each.textContent)
      .join('')
      .replace(/\s+/g, ' '),
  toast: () => document.querySelector('.van-toast')?.textContent?.trim() ?? '',
  all: (selector: string) => [...view().querySelectorAll<HTMLElement>(selector)],

  /** Taps what carries this text (the innermost, last drawn), or the element itself. */
  async tap(target: string | Element) {
    // Dialogs are loaded when the first one opens.
    const element = typeof target === 'string' ? await vi.waitFor(() => find(target)) : target
    // Here a button's own answer (a form is sent) comes only for events on the button itself.
    const tapped = element.closest('button') ?? element
    tapped.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
    await settled()
  },
  /** Types into the field with this placeholder. */
  async type(placeholder: string, value: string) {
    const field = document.querySelector<HTMLInputElement>(
      `[data-page="${page.path}"] [placeholder*="${placeholder}"]`,
    )
    if (!field) throw new Error(`No field "${placeholder}"`)
    enter(field, value)
    await nextTick()
  },
  async scrollToEnd() {
    useStack().current.value?.emit('reachBottom')
    await settled()
  },
  async pullDown() {
    await Promise.all(useStack().current.value?.emit('pullDown') ?? [])
    await settled()
  },
  async back() {
    useStack().pressBack()
    await settled()
  },
}

/** Puts a text into a field, as typing does. */
export function enter(field: Element, value: string) {
  Object.assign(field, { value }).dispatchEvent(new Event('input', { bubbles: true }))
}

/** Opens another page above the one in view. */
export function go(route: string) {
  $mRouter.push({ route })
  return settled()
}

/** Waits until this text stands on the page. */
export const shows = (text: string) => vi.waitFor(() => expect(page.text()).toContain(text))

/** Taps a button whose response is lost, reads the notice, taps it again and declines the resend. */
export async function declineResend(button: string | Element, part?: string) {
  loseNextAnswer(part)
  await page.tap(button)
  await shows('本次提交可能已经成功')
  await page.back()
  await page.tap(button)
  await shows('再次提交可能造成重复')
  await page.back()
}

export const labelled = (label: string) =>
  page.all(`[aria-label="${label}"], [aria-label^="${label} "]`)[0]

/** The first of these elements whose text holds `text`. */
export const holding = (selector: string, text: string, within = page.all(selector)) =>
  within.find((each) => each.textContent?.includes(text)) as HTMLElement

function find(text: string): Element {
  const holds = (element: Element) => element.textContent?.replace(/\s+/g, ' ').trim() === text
  const shown = (element: Element) => !element.closest('[style*="display: none"]')
  const matches = [...document.body.querySelectorAll('*')].filter(
    (each) => holds(each) && shown(each),
  )
  const match = matches[matches.length - 1]
  if (!match) throw new Error(`Nothing on the page says "${text}"`)
  return match
}
