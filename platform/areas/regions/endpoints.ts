/*
 * Answers questions about regions: lists of one level, an index by letter, the address of a
 * position and the distance between two positions. The index takes its letters from the pinyin
 * order of the collator, as there is no table of readings beyond a few exceptions. Coordinates
 * pass through positionOf before anything is computed from them.
 */
import * as common from '../../../src/api/common'
import * as merchants from '../../../src/api/merchants'
import * as shop from '../../../src/api/shop'
import { type Module, refuse, text } from '../../core'
import { address, districtAt, kilometres, type Position, type Region, regions } from './rules'

const anywhere = { id: 0, title: '不限' }

// The first character for each initial, sorted by pinyin. No syllable begins with I, U or V.
const firsts = '阿八嚓咑妸发旮哈讥咔垃妈拏噢妑七呥仨他屲夕丫帀'
/**
 * Must stay parallel to firsts: both have 23 entries, and the same index gives a letter and its
 * first character.
 */
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const byPinyin = new Intl.Collator('zh-CN-u-co-pinyin').compare
/** Characters with several readings, and a substitute with the reading that place names use. */
const readings: Record<string, string> = { 重: '虫', 长: '常', 厦: '夏' }

function initial(character: string): string {
  const read = readings[character] ?? character
  // Finds the first initial that sorts after the character; the letter before it is the answer.
  // For 杭 that is 讥 at index 8, so letters[7] gives H. If none sorts after it, the letter is Z,
  // and a character that sorts before 阿 gives an empty string.
  const after = [...firsts].findIndex((first) => byPinyin(read, first) < 0)
  return letters[(after < 0 ? letters.length : after) - 1] ?? ''
}
/**
 * For example, 重庆市 becomes CQS, because 重 is read as 虫.
 */
const initials = (title: string) => [...title].map(initial).join('')

const hot = ['北京市', '上海市', '广州市', '深圳市', '杭州市', '成都市', '重庆市', '武汉市']

function positionOf(value: unknown): Position {
  // A missing latitude is undefined and thus refused; parts after the second are ignored.
  const [longitude, latitude] = text(value).split(',').map(Number)
  if (!Number.isFinite(longitude) || !Number.isFinite(latitude)) refuse('位置坐标不正确')
  return { longitude, latitude }
}

export const regionsModule: Module = ({ db, get }) => {
  const row = ({ id, title }: Region) => ({ id, title })

  get(common.provinceList, ({ query }) => {
    const level = Number(query.level) || 1
    // Provinces have pid 0, so a query without parameters returns all of them.
    const pid = Number(query.pid) || 0
    const rows = regions.filter((each) => each.level === level && each.pid === pid).map(row)
    if (query.mode === 'dating') return { list: rows }
    return query.getMode === 'unlimit' ? [anywhere, ...rows] : rows
  })

  // Returns the regions of one level by initial. The first group is empty: it is the head of the
  // app's letter index.
  get(common.cityByLevel, ({ query }) => {
    const level = Number(query.level) || 2
    // Here 0 means no filter, so without a pid the cities of all provinces are returned.
    const pid = Number(query.pid) || 0
    const rows = regions
      .filter((each) => each.level === level && (!pid || each.pid === pid))
      .map(({ id, title }) => ({ id, cityName: title, keyword: initials(title) + title }))
      .sort((a, b) => byPinyin(a.cityName, b.cityName))
    const groups = [...letters].map((letter) => ({
      letter,
      data: rows.filter((each) => each.keyword[0] === letter),
    }))
    return {
      models: {
        hotCity: rows.filter((each) => hot.includes(each.cityName)),
        list: [{ letter: '#', data: [] }, ...groups.filter((group) => group.data.length)],
      },
      options: { navTo: `/pages/dating/matchmakers?mode=${encodeURIComponent(query.mode ?? '')}` },
    }
  })

  get(merchants.locationToAddress, ({ query }) => {
    const adcode = districtAt(db, positionOf(query.location))
    return { adcode, ...address(adcode) }
  })
  // The two numbers are joined into text so that positionOf checks them as well.
  get(common.getCity, ({ query }) =>
    address(districtAt(db, positionOf(`${query.longitude},${query.latitude}`))),
  )
  get(shop.distance, ({ query }) => ({
    distance: kilometres(positionOf(query.origin), positionOf(query.destination)),
  }))
}
