/*
 * Builds the sample data of two restaurants: the texts of their sites, one shared list of dish
 * categories, and their dishes. The dishes start as compact tuples with prices in yuan. They
 * become stored rows with ids given by position and prices in cents, and a second pass then
 * attaches the courses of a set menu, found among the finished rows by title. Shops, menus and
 * categories are linked through small numeric constants, so those constants and the order of the
 * lists must stay in step. The exported functions build new rows at every call, so a caller may
 * change what it gets.
 */
import type { Course, SetMenu } from '../../../src/features/stockSheet/types'
import { toCents } from '../../amounts'
import { art } from '../../art'
import { film } from '../files/film'
import { NEW_DISHES } from '../stock/catalogue'

/** A shop that serves meals, with the texts of its own small site. */
export interface Restaurant {
  merchant_id: number
  business_time: string
  slogan: { title: string; content: string } | null
  style: 'red' | 'gold' | 'green'
  /** the menus for ordering in advance */
  menus: { id: number; title: string }[]
}

export interface DishCate {
  id: number
  pid: number
  title: string
}

export interface StoredDish {
  id: number
  merchant_id: number
  cate_id: number
  /** the menus that include it */
  menus: number[]
  title: string
  cover: string
  video: string
  /** cents for each portion */
  price: number
  unit: string
  description: string
  /** can be ordered only once */
  isSingle: boolean
  courses?: SetMenu
}

const [HOTEL, RIVERSIDE] = [1, 7]
const [BANQUET_MENU, ROOM_MENU] = [1, 2]

export const restaurants = (): Restaurant[] => [
  {
    merchant_id: HOTEL,
    business_time: '11:00-14:00，17:00-21:30',
    slogan: {
      title: '一席好菜，不负相聚',
      content: '<p>金陵风味，按时令上桌。三间独立包间各有专人接待，家宴、寿宴、商务宴请皆宜。</p>',
    },
    style: 'red',
    menus: [
      { id: BANQUET_MENU, title: '宴会菜单' },
      { id: ROOM_MENU, title: '包间菜单' },
    ],
  },
  { merchant_id: RIVERSIDE, business_time: '10:30-21:00', slogan: null, style: 'green', menus: [] },
]

/**
 * These ids are positions in the title list of dishCates, counted from 1. NEW_DISHES comes ninth
 * there and so gets id 9, without a constant here.
 */
const [SETS, COLD, HOT, SEAFOOD, MEAT, SOUPS, SWEETS, EXTRAS] = [1, 2, 3, 4, 5, 6, 7, 8]

/**
 * The id comes from the position: '河海鲜' at index 3 gets id 4, which is SEAFOOD, and therefore pid
 * 3, which is HOT. Moving a title without its constant would put dishes in the wrong category.
 */
export const dishCates = (): DishCate[] =>
  ['宴席套餐', '冷菜', '热菜', '河海鲜', '禽肉', '汤羹', '点心', '席间服务', NEW_DISHES].map(
    (title, at) => ({
      id: at + 1,
      pid: [SEAFOOD, MEAT].includes(at + 1) ? HOT : 0,
      title,
    }),
  )

type Sample = [
  cate: number,
  title: string,
  yuan: number,
  unit: string,
  scene: string,
  text?: string,
]

/**
 * The position of a row decides its id and the seed of its cover. These 25 rows get ids 8001 to
 * 8025 and the Riverside rows 8026 to 8028, so a row inserted in the middle shifts every later id.
 */
const hotelDishes: Sample[] = [
  [SEAFOOD, '松鼠鳜鱼', 168, '条', 'fish', '外脆里嫩，酸甜适口'],
  [MEAT, '东坡肉', 19.9, '位', 'pork', '黄酒慢煨三小时'],
  [SEAFOOD, '白灼基围虾', 98, '份', 'prawns', '活虾现做'],
  [COLD, '金陵盐水鸭', 58, '份', 'pork', '皮白肉嫩，桂花飘香'],
  [SWEETS, '蟹粉小笼', 48, '笼', 'dumplings', '一笼六只'],
  [SOUPS, '文思豆腐羹', 46, '份', 'soup', '细如发丝，入口即化'],
  [SETS, '阖家团圆宴', 1288, '桌', 'fish', '八至十人享用'],
  [COLD, '桂花糖藕', 28, '份', 'dessert'],
  [COLD, '花雕醉虾', 68, '份', 'prawns', '十年陈花雕浸制'],
  [COLD, '水晶肴肉', 42, '份', 'pork'],
  [COLD, '苏式熏鱼', 45, '份', 'fish'],
  [SEAFOOD, '清蒸鲈鱼', 108, '条', 'fish', '约一斤半'],
  [SEAFOOD, '油焖大虾', 128, '份', 'prawns'],
  [SEAFOOD, '龙井虾仁', 88, '份', 'prawns', '手剥河虾仁'],
  [MEAT, '蟹粉狮子头', 26, '位', 'soup', '手切五花，清炖而成'],
  [MEAT, '无锡酱排骨', 78, '份', 'pork'],
  [MEAT, '冰糖扒蹄', 98, '份', 'pork'],
  [SOUPS, '老鸭粉丝汤', 56, '份', 'soup'],
  [SOUPS, '松茸炖鸡', 38, '位', 'soup', '隔水炖足四小时'],
  [SWEETS, '翡翠烧卖', 32, '笼', 'dumplings'],
  [SWEETS, '赤豆酒酿元宵', 12.5, '碗', 'dessert'],
  [SWEETS, '红枣莲子羹', 16, '位', 'dessert', '早生贵子'],
  [SWEETS, '米饭', 3, '碗', ''],
  [EXTRAS, '寿桃摆台', 88, '次', 'dessert', '每桌限一份'],
  [EXTRAS, '雨花茶席', 68, '席', 'soup', '每桌限一份，可续水'],
]

const riversideDishes: Sample[] = [
  [SOUPS, '佛跳墙', 198, '位', 'soup', '坛启荤香飘四邻'],
  [MEAT, '荔枝肉', 48, '份', 'pork'],
  [SWEETS, '太极芋泥', 36, '份', 'dessert'],
]

/** Order lines store dishes and products in the same field, so their ids must not overlap. */
const FIRST_ID = 8001

function setMenu(all: StoredDish[]): SetMenu {
  const course = (title: string, num = 1): Course => {
    // The title must match a row exactly, because destructuring fails when nothing is found. The
    // first match wins.
    const { id, unit, cover, price, description } = all.filter((dish) => dish.title === title)[0]
    // The course's money is in yuan again: 168 yuan is stored as 16800 cents and divided back to
    // 168.
    return { id, title, num, unit, cook: { title, cover, money: price / 100, unit, description } }
  }
  return {
    config: [
      { title: '阖家团圆', subTitle: '冷热七道', pic: 1, price: 0, remark: '时令菜以当日为准' },
    ],
    list: [
      { title: '冷菜', type: 1 },
      course('金陵盐水鸭'),
      course('桂花糖藕'),
      { title: '热菜与点心', type: 1 },
      course('松鼠鳜鱼'),
      { ...course('蟹粉狮子头', 10), remark: '按位上' },
      course('油焖大虾'),
      course('松茸炖鸡', 10),
      course('蟹粉小笼', 2),
    ],
  }
}

export function dishes(): StoredDish[] {
  const all = [...hotelDishes, ...riversideDishes].map(
    ([cate_id, title, yuan, unit, scene, description = ''], at): StoredDish => ({
      id: FIRST_ID + at,
      merchant_id: at < hotelDishes.length ? HOTEL : RIVERSIDE,
      cate_id,
      menus: cate_id === EXTRAS ? [ROOM_MENU] : [BANQUET_MENU, ROOM_MENU],
      title,
      cover: scene && art('food', `${scene}-${at}`),
      video: at ? '' : film,
      price: toCents(yuan),
      unit,
      description,
      isSingle: cate_id === EXTRAS,
    }),
  )
  // Courses need the ids and prices of finished rows, hence the second pass. setMenu receives the
  // list from before any courses were attached, so menus never nest.
  return all.map((dish) => (dish.cate_id === SETS ? { ...dish, courses: setMenu(all) } : dish))
}
