/*
 * Runs the shared composables for lists, drafts, polls and writes inside an open page, and checks
 * pages through sign-ins, failures and lost responses. `inPage` opens a page and mounts the
 * composable in an app of its own that is given that page, so leaving or covering the page acts on
 * the composable too. Drafts are tested against a `save` and `load` made by the test, whose record
 * can change between opening and submitting as if a colleague had stored something. Questions are
 * answered by tapping while the submit is still pending.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { type App, createApp, nextTick, ref, watch } from 'vue'
import { invoiceDetail } from '@/api/member'
import { useBusy, useDraft, usePagedList, usePoll } from '@/composables'
import { beginSignIn } from '@/features/signIn/signIn'
import { confirm, PAGE, useBackCloses, useStack } from '@/kit'
import { $mHelper, $mRouter, $mStore, HttpError } from '@/utils'
import { answerWith } from '@/utils/http'
import { signIn } from '../platform/areas/members/record'
import { go, open, page, settled, shows } from './app'
import { faults, platform } from './setup'

let host: App | undefined
afterEach(() => {
  host?.unmount()
  host = undefined
  vi.useRealTimers()
})

/** Runs a composable inside the current page. */
async function inPage<T>(use: () => T): Promise<T> {
  await open('/pages/set/helper/index')
  let used: T | undefined
  host = createApp({
    setup() {
      used = use()
      return () => null
    },
  })
  host.provide(PAGE, useStack().current.value as never).mount(document.createElement('div'))
  await settled()
  return used as T
}

test('a list keeps its question and its length until it is restarted', async () => {
  const word = ref('a')
  const list = await inPage(() =>
    usePagedList<string>({
      size: 1,
      keyOf: String,
      query: () => ({ word: word.value }),
      load: async (at, query) => answerWith([`${Object.values(query)}${at}`]),
    }),
  )
  // The changed word must not leak in yet: page 2 is still asked with `a`, and `reload` brings
  // both pages again. Only `restart` reads the query anew and falls back to one page.
  word.value = 'b'
  await list.more()
  await list.reload()
  expect(list.rows.value).toEqual(['a1', 'a2'])
  await list.restart()
  expect(list.rows.value).toEqual(['b1'])
})

/** A list with two rows on a page. Its records can change later. */
const listOf = (ids: number[]) =>
  inPage(() =>
    usePagedList<{ id: number }>({
      size: 2,
      load: async (at) => answerWith(ids.slice(2 * at - 2, 2 * at).map((id) => ({ id }))),
    }),
  )

test('a row that a newer one has pushed onto the next page stands there once', async () => {
  const ids = [4, 3, 2, 1]
  const list = await listOf(ids)
  // Page 2 now holds 3 and 2. The 3 is already in the list, so one new row comes in, and the
  // second `more` fetches 1 from page 3.
  ids.unshift(5)
  await list.more()
  await list.more()
  expect(list.rows.value.map(({ id }) => id)).toEqual([4, 3, 2, 1])
})

test('a row that has slid to the next page is found again', async () => {
  const ids = [4, 3, 2, 1]
  const list = await listOf(ids)
  const [, row] = list.rows.value
  // Row 3 moves from index 1 to index 2, so it has to be looked for on page 2.
  ids.unshift(5)
  expect(await list.findAgain(row)).toEqual(row)
  ids.splice(ids.indexOf(row.id), 1)
  expect(await list.findAgain(row)).toBeUndefined()
})

test('a deleted row goes even if the list was loaded anew while its member was asked', async () => {
  const list = await inPage(() =>
    usePagedList<{ id: number }>({ load: async () => answerWith([{ id: 1 }, { id: 2 }]) }),
  )
  const [tapped] = list.rows.value
  // The reload makes new objects, so `drop` has to find the row by its id and not by identity.
  await list.reload()
  list.drop(tapped)
  expect(list.rows.value).toEqual([{ id: 2 }])
})

const blank = () => ({ id: 0, name: '', pictures: [] as string[] })

test('edits of a stored record end with its panel; those of a new one wait', async () => {
  const row = { id: 1, name: 'old' }
  const draft = await inPage(() => useDraft({ blank, save: async () => {} }))
  draft.open()
  draft.model.value.name = 'new'
  for (const leave of [() => draft.open(), () => Object.assign(draft.isOpen, { value: false })]) {
    draft.open(row)
    draft.model.value.name = 'typed'
    leave()
    draft.open(row)
    expect([row.name, draft.model.value.name]).toEqual(['old', 'old'])
  }
  draft.open({ id: 1, name: 'changed by a colleague' })
  expect(draft.model.value.name).toBe('changed by a colleague')
  draft.open()
  expect(draft.model.value.name).toBe('new')
})

test('a stored record goes back as it came, with its edits and without the blanks of the form', async () => {
  const save = vi.fn(async (_model: object, _outgoing: object) => {})
  const draft = await inPage(() => useDraft({ blank, save }))
  // The row has `table`, which the form does not know, and lacks `pictures`, which `blank` fills
  // in. The first must be sent, the second must not.
  const row = { id: 1, table: '东桌' }
  draft.open(row)
  await settled()
  draft.model.value.name = 'typed'
  await draft.submit()
  expect(save.mock.calls[0][1]).toEqual({ id: 1, table: '东桌', name: 'typed' })
})

test('what a field makes of its value when it is drawn is no edit', async () => {
  const save = vi.fn(async (_model: object, _outgoing: object) => {})
  const draft = await inPage(() => {
    const draft = useDraft({ blank: () => ({ id: 0, name: '', stock: 0 }), save })
    // As a field for whole numbers does.
    watch(draft.model, (form) => Object.assign(form, { stock: Math.trunc(form.stock) }))
    return draft
  })
  draft.open({ id: 1, name: 'old', stock: 2.5 })
  await settled()
  expect(draft.model.value.stock).toBe(2)
  // The watcher has made 2 out of 2.5 in the form. Since the user edited only the name, the stored
  // 2.5 is what goes out.
  draft.model.value.name = 'typed'
  await draft.submit()
  expect(save.mock.calls[0][1]).toEqual({ id: 1, name: 'typed', stock: 2.5 })
})

test('a new line stays, though its field rewrites it when the list follows a colleague', async () => {
  const save = vi.fn(async (_model: object, _outgoing: object) => {})
  const row = { id: 1, lines: [{ id: 5, num: 1 }] as { id?: number; num: number }[] }
  const draft = await inPage(() => {
    const load = async () => structuredClone(row)
    const draft = useDraft<typeof row>({ blank: () => ({ id: 0, lines: [] }), load, save })
    watch(
      () => draft.model.value.lines,
      (lines) => {
        for (const line of lines) line.num = Math.trunc(line.num)
      },
    )
    return draft
  })
  draft.open(row)
  await settled()
  draft.model.value.lines.push({ num: 2.5 })
  row.lines[0].num = 7
  // Saving loads the record again, and the merged list replaces the one in the form. That runs the
  // watcher, which is not deep and so did not see the push: the new line's 2.5 becomes 2, and the
  // line must still count as the user's.
  await draft.submit()
  expect(save.mock.calls[0][1]).toEqual({ id: 1, lines: [{ id: 5, num: 7 }, { num: 2 }] })
})

test('a new record whose response was lost is reloaded, and sent again only after a question', async () => {
  const save = vi.fn().mockRejectedValueOnce(new HttpError('网络超时'))
  const reload = vi.fn()
  const draft = await inPage(() => useDraft({ blank, save, reload }))
  await draft.submit()
  await page.tap('知道了')
  expect(reload).toHaveBeenCalledOnce()
  // `submit` settles only after its question is answered, so the tap has to run beside it;
  // awaiting one after the other would hang.
  await Promise.all([draft.submit(), page.tap('取消')])
  expect(save).toHaveBeenCalledOnce()
  await Promise.all([draft.submit(), page.tap('再次提交')])
  expect(save).toHaveBeenCalledTimes(2)
})

test('a poll waits for its answer, slows down after a failure and ends with its page', async () => {
  const isWaiting = ref(false)
  const asked: number[] = []
  async function ask() {
    asked.push(Date.now())
    await new Promise((answer) => setTimeout(answer, 300))
    if (asked.length === 2) throw new HttpError('down')
  }
  await inPage(() => usePoll(ask, { every: 100, when: () => isWaiting.value }))
  vi.useFakeTimers({ now: 0 })
  isWaiting.value = true
  await nextTick()
  // With answers after 300 ms, the first question goes out at 100 and is answered at 400, the
  // second goes at 500 and fails at 800. The next waits 200 instead of 100 and goes at 1000. Its
  // answer would come at 1300, after the page's end, so nothing follows in the next 5000 ms.
  await vi.advanceTimersByTimeAsync(1100)
  host?.unmount()
  host = undefined
  await vi.advanceTimersByTimeAsync(5000)
  expect(asked).toEqual([100, 500, 1000])
})

const FORM = '/pages/set/invoice/manage'
const fields = () => page.all('input').map((field) => (field as HTMLInputElement).value)

test('a form shows nothing of the former member to the next one', async () => {
  const [{ id, title }] = platform.db.invoices
  await open(`${FORM}?type=edit&id=${id}`, { as: '13800000001' })
  expect(fields()).toContain(title)
  $mRouter.push({ route: '/pages/set/helper/index' })
  await settled()
  // Another member signs in while the form lies covered in the stack, and going back must not
  // bring its old fields.
  $mStore.login(signIn(platform.db, platform.db.members[8]))
  await page.back()
  expect(fields()).not.toContain(title)
})

test('what a page holds by itself stays for its member and goes for any other', async () => {
  await open('/pages/public/search/search', { as: '13800000001' })
  const [field] = page.all('input')
  await page.type(field.getAttribute('placeholder') ?? '', '钻戒')
  async function returnAs(at: number) {
    $mStore.logout()
    $mHelper.backToLogin()
    await settled()
    beginSignIn()(signIn(platform.db, platform.db.members[at]))
    await settled()
  }
  await returnAs(0)
  expect(fields()).toEqual(['钻戒'])
  await returnAs(8)
  expect(fields()).toEqual([''])
})

test('a visitor is asked to sign in before filling in a new record', async () => {
  await open(FORM)
  expect(fields()).toEqual([])
  await page.tap('登录')
  beginSignIn()(signIn(platform.db, platform.db.members[0]))
  await settled()
  expect([page.path, fields().length > 0]).toEqual([FORM, true])
})

test("a list's retry also brings the record that failed beside it", async () => {
  await open('/pages/index/index', { as: '13800000001' })
  faults.set('/api', () => Promise.reject('offline'))
  $mRouter.push({ route: '/pages/store/indexv2/indexv2' })
  await settled()
  faults.clear()
  await page.tap('重新加载')
  expect(page.all('[aria-label="分享"]')).toHaveLength(1)
})

test('a sign-in that the server ends by the code of an ordinary response is over', async () => {
  faults.set(invoiceDetail, async () => Response.json({ code: 401, message: '请重新登录' }))
  await open(`${FORM}?type=edit&id=1`, { as: '13800000001' })
  expect([$mStore.hasLogin, page.path]).toEqual([false, '/pages/public/logintype'])
})

test('an answer without a record is a failed load, which is drawn and not told besides', async () => {
  faults.set(invoiceDetail, async () => Response.json(answerWith([])))
  await open(`${FORM}?type=edit&id=1`, { as: '13800000001' })
  expect(page.text()).toContain('重新加载')
  faults.set(invoiceDetail, () => Promise.reject('offline'))
  await page.tap('重新加载')
  expect([page.text().includes('网络连接失败'), page.toast()]).toEqual([true, ''])
})

test('a form that a link has opened leads on after saving', async () => {
  await open('/pages/index/index', { as: '13800000001' })
  $mRouter.reLaunch({ route: FORM })
  await settled()
  await page.type('请输入发票抬头', '林晓雨')
  await page.tap('提交')
  expect(page.path).toBe('/pages/index/index')
})

test('a save keeps what others have stored since, and asks only about a field that both changed', async () => {
  // Plays the record on the server. `load` hands out copies, and replacing this between `open` and
  // `submit` is the colleague's save.
  let stored = { id: 1, name: 'old', paid: '5000' }
  const sent: object[] = []
  const draft = await inPage(() =>
    useDraft({
      blank: () => ({ id: 0, name: '', paid: '' }),
      labels: { name: '姓名' },
      load: async () => ({ ...stored }),
      save: async (_, outgoing) => sent.push(outgoing),
    }),
  )
  const edit = async (name: string) => {
    draft.open(stored)
    await settled()
    draft.model.value.name = name
  }
  await edit('typed')
  // The user changed `name`, the colleague `paid`: no field was changed by both, so the two are
  // merged without a question.
  stored = { ...stored, paid: '20000' }
  await draft.submit()
  expect(sent.pop()).toEqual({ id: 1, name: 'typed', paid: '20000' })

  await edit('mine')
  // Now both have changed `name`. Leaving the question sends nothing and keeps the typed value;
  // taking the latest puts `theirs` into the form, again without sending. After that the user has
  // seen `theirs`, so typing `mine` over it is sent without asking.
  stored = { ...stored, name: 'theirs' }
  const asked = draft.submit()
  await shows('您：mine 现在：theirs')
  await Promise.all([asked, page.back()])
  expect([sent.length, draft.model.value.name]).toEqual([0, 'mine'])
  await Promise.all([draft.submit(), page.tap('采用最新的')])
  expect([sent.length, draft.model.value.name]).toEqual([0, 'theirs'])
  draft.model.value.name = 'mine'
  await draft.submit()
  expect(sent.pop()).toMatchObject({ name: 'mine' })
})

test('whoever corrects a save whose response was lost is asked nothing', async () => {
  let stored = { id: 1, name: 'old', lines: [] as object[] }
  const draft = await inPage(() =>
    useDraft<{ id: number; name: string; lines: object[] }>({
      blank: () => ({ id: 0, name: '', lines: [] }),
      guardsEdits: true,
      load: async () => stored,
      async save(_, outgoing) {
        // Stores the record before it throws, as when the server has written and only the response
        // is lost. A line without an id gets its index as id.
        stored = {
          ...stored,
          ...outgoing,
          lines: outgoing.lines?.map((line, id) => ({ id, ...line })) ?? [],
        }
        throw new HttpError('网络超时')
      },
    }),
  )
  draft.open(stored)
  await settled()
  const { value: form } = draft.model
  Object.assign(form, { name: 'first', lines: [{ price: 1 }] })
  await draft.submit()
  // The next load returns the form's own first save, with an id on the line that the form did not
  // give it. It must not pass for a colleague's change, and the second line must replace the
  // first, not join it.
  Object.assign(form, { name: 'second', lines: [{ price: 2 }] })
  await draft.submit()
  expect(stored).toEqual({ id: 1, name: 'second', lines: [{ id: 0, price: 2 }] })
})

test('a record that cannot be read again is saved only if the user says so', async () => {
  const save = vi.fn(async () => {})
  const load = async () => {
    throw new HttpError('服务器开小差了', 500)
  }
  const draft = await inPage(() => useDraft({ blank, load, save }))
  draft.open({ id: 1, name: 'old' })
  await Promise.all([draft.submit(), page.tap('取消')])
  expect(save).not.toHaveBeenCalled()
  await Promise.all([draft.submit(), page.tap('仍然保存')])
  expect(save).toHaveBeenCalledOnce()
})

test('a save waits for a picture, then for an open picker, and tells whoever leaves', async () => {
  const save = vi.fn(async (_: { name: string }) => {})
  const draft = await inPage(() => useDraft({ blank: () => ({ name: '' }), save }))
  let arrive = (_: boolean) => {}
  draft.awaited.add(() => new Promise((resolve) => (arrive = resolve)))
  const saving = draft.submit()
  await go('/pages/set/set')
  // The picture is there, but the page is covered, so the save waits until `page.back()` and then
  // sends the name set meanwhile.
  arrive(true)
  await settled()
  expect(save).not.toHaveBeenCalled()
  draft.model.value.name = 'picked'
  await page.back()
  await saving
  expect(save.mock.lastCall?.[0].name).toBe('picked')

  draft.submit()
  // `arrive` is not called this time: the unmounting alone must bring the message.
  host?.unmount()
  host = undefined
  await settled()
  expect(page.toast()).toBe('您已离开，刚才的内容没有保存')
})

test.each([
  { state: 'covered', leave: () => go('/pages/set/set'), opened: false },
  { state: 'shown again', leave: () => go('/pages/set/set').then(() => page.back()), opened: true },
  { state: 'closed', leave: () => page.back(), opened: false },
])('a page that was $state when its write succeeded: $opened', async ({ leave, opened }) => {
  const { run, btnLoading } = await inPage(() => useBusy())
  let arrive = () => {}
  const next = vi.fn()
  const writing = run(async (returned) => {
    await new Promise<void>((resolve) => {
      arrive = resolve
    })
    // On a covered or closed page the message goes to a toast. `next` runs only on a page that is
    // shown, and a covered page keeps `run` pending until the user comes back.
    if (await returned('已提交')) next()
  })
  await leave()
  arrive()
  await settled()
  expect(next).toHaveBeenCalledTimes(opened ? 1 : 0)
  expect(page.toast()).toBe(opened ? '' : '已提交')
  // The button stays busy while the page is covered, so that it cannot send the same write again.
  expect(btnLoading.value).toBe(page.path === '/pages/set/set')
  await page.back()
  await writing
})

/** Asks a question, and returns its answer and a way to press keys in its dialog. */
async function askInDialog() {
  const answer = confirm('删除？')
  const dialog = await vi.waitUntil(() =>
    [...document.querySelectorAll('.van-dialog')].find((each) =>
      each.textContent?.includes('删除？'),
    ),
  )
  const press = async (key: string, repeat = false) => {
    dialog.dispatchEvent(new KeyboardEvent('keydown', { key, repeat, bubbles: true }))
    await settled()
  }
  // The answer is wrapped in an object, because an async function would wait for a promise that it
  // returns directly, and no key could be pressed.
  return { answer, press }
}

test('Escape closes a dialog, then the sheet below it, and never the page', async () => {
  const sheet = ref(true)
  await inPage(() => useBackCloses(sheet))
  const { answer, press } = await askInDialog()
  // One press closes one layer, the topmost: the dialog answers false and leaves the sheet open.
  // The third press finds only the page, which has to stay the same.
  await press('Escape')
  expect([await answer, sheet.value]).toEqual([false, true])
  await press('Escape')
  expect(sheet.value).toBe(false)
  const { current } = useStack()
  const shown = current.value
  await press('Escape')
  expect(current.value).toBe(shown)
})

test('Enter answers a question only once it has stood for a moment, and never while it is held', async () => {
  await open('/pages/index/index')
  const { answer, press } = await askInDialog()
  const told = vi.fn()
  answer.then(told)
  await press('Enter')
  // The first Enter came too soon after the dialog opened. Moving the clock by 1000 ms instead of
  // waiting lets the held key, with `repeat`, fail for that reason alone; the fresh press after it
  // gives the answer.
  const now = Date.now() + 1000
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now)
  await press('Enter', true)
  expect(told).not.toHaveBeenCalled()
  await press('Enter')
  clock.mockRestore()
  expect(told).toHaveBeenCalledWith(true)
})
