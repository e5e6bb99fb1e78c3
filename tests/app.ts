import { afterAll, expect, vi } from 'vitest'
import { createApp, nextTick, type App as VueApp } from 'vue'
import App from '@/App.vue'
import { install } from '@/install'
import { startKit, useStack } from '@/kit'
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
  const stack = startKit({ registry, load: loadPage })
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

// Timers and code that is still loading must not outlive the test's window.
afterAll(async () => {
  close()
  await vi.dynamicImportSettled()
})

/** Waits until all requests have finished and the current page is rendered. */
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
  // The same page can be open twice, for example a list that its own form has opened as a picker.
  return [...document.querySelectorAll(`[data-page="${path}"]`)].pop() as HTMLElement
}

/** What a user sees and does on the current page, including popups and dialogs. */
export const page = {
  get path() {
    return useStack().current.value?.entry.path
  },
  get query() {
    return useStack().current.value?.query
  },
  /** The visible text. A closed dialog keeps its last text in the document, so it is left out. */
  text: () =>
    [...document.body.children]
      .filter((each) => !each.matches(CLOSED_DIALOG))
      .map((each) => each.textContent)
      .join('')
      .replace(/\s+/g, ' '),
  toast: () => document.querySelector('.van-toast')?.textContent?.trim() ?? '',
  all: (selector: string) => [...view().querySelectorAll<HTMLElement>(selector)],

  /**
   * Taps the innermost element with this text (the last one, if there are several), or an element.
   */
  async tap(target: string | Element) {
    // The dialogs' code loads when the first one opens.
    const element = typeof target === 'string' ? await vi.waitFor(() => find(target)) : target
    // happy-dom submits a form only if the click is on the button itself, not on an element inside
    // it.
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

/** Enters text into a field, as typing does. */
export function enter(field: Element, value: string) {
  Object.assign(field, { value }).dispatchEvent(new Event('input', { bubbles: true }))
}

/** Opens another page on top of the current one. */
export function go(route: string) {
  $mRouter.push({ route })
  return settled()
}

/** Sends the app to the background ("hidden") or brings it back to the front ("visible"). */
export function turn(state: DocumentVisibilityState) {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
  document.dispatchEvent(new Event('visibilitychange'))
  return settled()
}

/** Waits until this text is on the page. */
export const shows = (text: string) => vi.waitFor(() => expect(page.text()).toContain(text))

/** Taps a button whose response is lost, checks the notice, taps again and declines the resend. */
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
