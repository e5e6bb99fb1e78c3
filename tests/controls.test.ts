import { expect, test, vi } from 'vitest'
import { defineComponent, h, reactive, ref } from 'vue'
import ObSelect from '@/components/ob-select/index.vue'
import { type RegionValue, useRegion } from '@/components/qv-pick-regions/useRegion'
import { $mRouter } from '@/utils'
import { regions } from '../platform/areas/regions/rules'
import { open, page, settled } from './app'
import { faults } from './setup'

/** A page with a single control, and the records that pickers may write to. */
let control: () => unknown = () => null
const records = reactive({ announceDetail: {}, modelData: {} })
const Host = defineComponent({
  setup(_, { expose }) {
    expose(records)
    return () => control()
  },
})
vi.mock('@/load', async (load) => {
  const { loadPage } = await load<typeof import('@/load')>()
  return {
    loadPage: (path: string) =>
      path === 'pages/form/form' ? Promise.resolve(Host) : loadPage(path),
  }
})
vi.mock('@/components/zx-autograph/index.vue', () => ({
  default: defineComponent({
    emits: ['submit'],
    setup: (_, { emit }) => {
      const picture = new File(['signature'], 'signature.png', { type: 'image/png' })
      return () => h('button', { onClick: () => emit('submit', picture) }, '确定')
    },
  }),
}))

const idOf = (title: string) => regions.find((each) => each.title === title)?.id as number

function pickRegion(first: RegionValue = {}, textLevel = 0) {
  const record = ref(first)
  const region = useRegion({
    record: () => record.value,
    textLevel: () => textLevel,
    withTitles: () => false,
    mode: () => '',
    onChoice: () => {},
  })
  return { record, region }
}

test('a region picker follows a record that arrives late', async () => {
  const { record, region } = pickRegion()
  await vi.waitFor(() => expect(region.text.value).toBe('北京市, 北京市, 东城区'))
  const stored = { province_id: idOf('浙江省'), city_id: idOf('杭州市'), area_id: idOf('西湖区') }
  record.value = { ...stored, province_id: String(stored.province_id) as never }
  await vi.waitFor(() => expect(region.text.value).toBe('浙江省, 杭州市, 西湖区'))
  expect(record.value).toMatchObject(stored)
})

test('a city without districts is named where only the district would be', async () => {
  const dongguan = { province_id: idOf('广东省'), city_id: idOf('东莞市') }
  const { record, region } = pickRegion(dongguan, -1)
  await region.arrived()
  expect(record.value).toMatchObject({ ...dongguan, area_id: '', pca_string: '东莞市' })
})

test('who waits for a region picker gets no region that the user has not seen', async () => {
  const { region } = pickRegion()
  expect(await region.arrived()).toBe(false)
  expect(page.toast()).toBe('请确认地区')
  expect(await region.arrived()).toBe(true)
  const stored = { province_id: idOf('浙江省'), city_id: idOf('杭州市'), area_id: idOf('西湖区') }
  expect(await pickRegion(stored).region.arrived()).toBe(true)

  faults.set(`pid=${idOf('浙江省')}`, () => Promise.reject('network'))
  region.wheels.value = [idOf('浙江省') ?? '']
  region.move(0)
  expect(await region.arrived()).toBe(false)
})

test('a stored region changes only when the user takes the one that the wheels show', async () => {
  const [zhejiang, hangzhou] = [idOf('浙江省'), idOf('杭州市')]
  const first = { province_id: zhejiang, city_id: hangzhou, area_id: idOf('上城区') }
  const cases: [stored: RegionValue, text: string][] = [
    [{ province_id: zhejiang, city_id: hangzhou, area_id: 0 }, '浙江省, 杭州市'],
    [{ province_id: zhejiang, city_id: hangzhou, area_id: 330199 }, '请重新选择地区'],
  ]
  for (const [stored, text] of cases) {
    const { record, region } = pickRegion({ ...stored })
    expect(await region.arrived(true)).toBe(true)
    expect([record.value, region.text.value]).toEqual([stored, text])
    await region.arrived(true)
    expect(record.value).toMatchObject(first)
  }

  const unset = pickRegion({ id: 5 })
  expect(await unset.region.arrived()).toBe(true)
  expect(unset.record.value).toEqual({ id: 5 })

  const { record, region } = pickRegion({ ...first })
  await region.arrived()
  faults.set(`pid=${idOf('江苏省')}`, () => Promise.reject('network'))
  const other = { province_id: idOf('江苏省'), city_id: idOf('南京市'), area_id: idOf('玄武区') }
  record.value = { ...other }
  await vi.waitFor(() => expect(region.columns.value[0]).toEqual([]))
  expect(await region.arrived(true)).toBe(true)
  expect(record.value).toEqual(other)
})

test('wheels that are moved faster than the server answers never mix regions', async () => {
  const { record, region } = pickRegion()
  await vi.waitFor(() => expect(record.value.area_id).toBeTruthy())
  const [beijing, city, area] = region.wheels.value

  let answerLate = () => {}
  faults.set(`pid=${idOf('广东省')}`, () => {
    const answer = Response.json({ code: 200, message: '', data: [{ id: 1, title: '晚到' }] })
    return new Promise((resolve) => {
      answerLate = () => resolve(answer)
    })
  })
  region.wheels.value = [idOf('广东省'), city, area]
  const late = region.move(0)
  region.wheels.value = [idOf('浙江省'), city, area]
  region.move(0)
  // The city wheel still shows the entries for Beijing when it is moved.
  await region.move(1)
  answerLate()
  await late
  expect(region.text.value).toBe('浙江省, 杭州市, 上城区')

  faults.set(`pid=${idOf('江苏省')}`, async () => new Response('', { status: 502 }))
  region.wheels.value = [idOf('江苏省'), beijing, area]
  await region.move(0)
  expect(record.value.province_id).toBe(idOf('浙江省'))
  expect(region.wheels.value[0]).toBe(idOf('浙江省'))
})

test('a select reports several values at the end, up to the limit', async () => {
  const chosen = ref([1])
  const localData = ['圆桌', '方桌', '长桌', '吧台'].map((label, value) => ({ label, value }))
  control = () =>
    h(ObSelect, {
      name: 'table',
      multiple: true,
      multipleLimit: 2,
      localData,
      value: chosen.value,
      'onUpdate:value': (value: unknown) => {
        chosen.value = value as number[]
      },
    })
  await open('/pages/form/form')
  const start = () => page.tap(page.all('[name=table]')[0])

  await start()
  await page.tap('长桌')
  await page.tap('取消')
  expect(chosen.value).toEqual([1])

  await start()
  await page.tap('吧台')
  await page.tap('长桌')
  await page.tap('确定')
  expect(chosen.value).toEqual([1, 3])

  await start()
  await page.type('输入关键词', '圆')
  await vi.waitFor(() => expect(page.text()).not.toContain('长桌'))
  await page.tap('取消')
})

test('a signature reaches the record that is signed, also when that page calls it otherwise', async () => {
  control = () => null
  const url = '/api/files/signature.png'
  faults.set('file/images', async () => Response.json({ code: 200, message: '', data: { url } }))
  await open('/pages/form/form', { as: '13800000001' })
  const sign = async (type: string) => {
    $mRouter.push({ route: '/pages/article/contract/signing', query: { type } })
    await settled()
    await page.tap('确定')
    expect(page.path).toBe('/pages/form/form')
  }
  await sign('sign_a')
  const day = expect.stringMatching(/^\d{4}-\d\d-\d\d$/)
  expect(records.announceDetail).toEqual({ sign_a: url, sign_a_date: day, sign_b_date: day })
  await sign('sign_staff')
  expect(records.modelData).toMatchObject({ sign: url })
})
