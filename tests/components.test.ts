/*
 * Mounts single components outside their pages and checks what they draw, emit and preview. Stubs
 * for the picture picker and the previewer share one `shell` object with the tests, which fill
 * `chosen` before a tap and read `previewed` after it. Uploads end in handlers put into `faults`,
 * so a test can hold responses back and release them in its own order. Apps made by `mount` are
 * unmounted after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, provide, reactive } from 'vue'
import FykImageUpload from '@/components/fyk-image-upload/index.vue'
import QvImage from '@/components/qv-image/index.vue'
import { AWAITED, type AwaitedFields } from '@/composables'
import VenueChips from '@/features/booking/VenueChips.vue'
import { install } from '@/install'
import { $mAssetsPath } from '@/utils'
import { delay } from '@/utils/delay'
import { faults } from './setup'

/**
 * Vitest moves the mock factories above the imports, so the object they share has to be hoisted
 * with them.
 */
const shell = vi.hoisted(() => ({ chosen: [] as string[], previewed: [] as unknown[] }))
vi.mock('@/kit/device/media', () => ({
  pickImages: async () =>
    shell.chosen.map((name) => ({ path: `blob:${name}`, file: new File([name], name) })),
}))
vi.mock('@/kit/dialogs', async (load) => ({
  ...(await load<object>()),
  previewImages: (images: string[]) => shell.previewed.push(images),
}))

const apps: ReturnType<typeof createApp>[] = []
afterEach(() => {
  // Splicing empties the list while it is read, so no app is unmounted a second time after a later
  // test.
  for (const app of apps.splice(0)) app.unmount()
})

function mount(component: object, props: object) {
  const app = createApp({ render: () => h(component, props) })
  install(app)
  const host = document.body.appendChild(document.createElement('div'))
  app.mount(host)
  apps.push(app)
  return host
}

/**
 * Plays the parent of two v-models: the object is both the props and the listeners, and what the
 * component emits comes back to it as a changed prop.
 */
function pictureSet(pictures: string[]) {
  const set = reactive({
    modelValue: pictures,
    busy: false,
    'onUpdate:modelValue': (list: string[]) => {
      set.modelValue = list
    },
    'onUpdate:busy': (busy: boolean) => {
      set.busy = busy
    },
  })
  const host = mount(FykImageUpload, set)
  // A label without a button does nothing here, so it shows only in the expectation that follows.
  const tap = (label: string) =>
    [...host.querySelectorAll('button')]
      .find((each) => [each.textContent?.trim(), each.getAttribute('aria-label')].includes(label))
      ?.click()
  return { set, tap }
}

const stored = (url: string) => Response.json({ code: 200, message: '', data: { url } })

test('pictures keep the order of choice, and the form knows of those still on their way', async () => {
  const { set, tap } = pictureSet(['/old'])
  const answers: ((answer: Response) => void)[] = []
  faults.set('file/images', () => new Promise((answer) => answers.push(answer)))
  shell.chosen = ['a', 'b', 'c']
  tap('添加图片')
  await vi.waitFor(() => expect(answers).toHaveLength(3))

  answers[2](stored('/c'))
  await vi.waitFor(() => expect(set.modelValue).toEqual(['/old', '/c']))
  expect(set.busy).toBe(true)
  // The failed picture no longer counts as busy, and `/a` goes before `/c` although it arrived
  // after it.
  answers[1](new Response('', { status: 502 }))
  answers[0](stored('/a'))
  await vi.waitFor(() => expect(set.busy).toBe(false))
  expect(set.modelValue).toEqual(['/old', '/a', '/c'])

  tap('重新上传')
  await vi.waitFor(() => expect(answers).toHaveLength(4))
  answers[3](stored('/b'))
  await vi.waitFor(() => expect(set.modelValue).toEqual(['/old', '/a', '/b', '/c']))
})

test('a choice that does not fit into the set is refused whole', async () => {
  // Seven stored and three chosen make ten, one above the limit of nine; the two that would fit
  // are not sent either.
  const { set, tap } = pictureSet(Array.from({ length: 7 }, (_, index) => `/${index}`))
  const send = vi.fn(async () => stored('/new'))
  faults.set('file/images', send)
  shell.chosen = ['a', 'b', 'c']
  tap('添加图片')
  await vi.waitFor(() =>
    expect(document.body.textContent).toContain('不要贪心哦，最多只可上传9张照片'),
  )
  expect(send).not.toHaveBeenCalled()
  expect(set.modelValue).toHaveLength(7)
})

// An empty `osrc` counts as given and previews an empty list, while a missing one falls back to
// `src`.
test.each([
  [{ src: '/a' }, [['/a']]],
  [{ src: '/a', osrc: '/b#$#/c' }, [['/b', '/c']]],
  [{ src: '/a', osrc: ['/d', '/e'] }, [['/d', '/e']]],
  [{ src: '/a', osrc: '' }, [[]]],
  [{ src: '/a', preview: false }, []],
])('a tap on the picture %o previews %o', (props, expected) => {
  shell.previewed = []
  mount(QvImage, props).querySelector('img')?.click()
  expect(shell.previewed).toEqual(expected)
})

test('a form waits for a venue that is being taken out, whatever is tapped meanwhile', async () => {
  const form: AwaitedFields = new Set()
  let takeOut = () => {}
  const removal = new Promise<void>((done) => {
    takeOut = done
  })
  const onRemove = vi.fn().mockReturnValueOnce(removal)
  const page = {
    setup() {
      provide(AWAITED, form)
      return () => h(VenueChips, { venues: [{ id: 2, name: '牡丹厅' }], onRemove })
    },
  }
  const chip = mount(page, {}).querySelector('button')
  chip?.click()
  chip?.click()
  const order: string[] = []
  const saves = [...form].map(async (arrived) => (await arrived()) && order.push('saved'))
  // Gives a wait that ends too early the chance to put its `saved` first.
  await delay(0)
  order.push('taken out')
  takeOut()
  await Promise.all(saves)
  expect(order).toEqual(['taken out', 'saved'])
})

test('a picture that fails gives way to the built-in one until it gets another address', async () => {
  const props = reactive({ src: '/broken' })
  const image = mount(QvImage, props).querySelector('img') as HTMLImageElement
  image.dispatchEvent(new Event('error'))
  await nextTick()
  expect(image.getAttribute('src')).toBe($mAssetsPath.errorImage)
  props.src = '/good'
  await nextTick()
  expect(image.getAttribute('src')).toBe('/good')
})
