/*
 * Derives both parts of a city table from one list of tuples when the module loads, so the hot
 * cities and the letter groups hold the same city objects.
 */
import type { CityTable } from './CityList.vue'

/** Id, name and initials. our choice: the server's ids are the official region codes. */
const LARGE: [number, string, string][] = [
  [110100, '北京', 'BJ'],
  [220100, '长春', 'CC'],
  [430100, '长沙', 'CS'],
  [510100, '成都', 'CD'],
  [500100, '重庆', 'CQ'],
  [350100, '福州', 'FZ'],
  [440100, '广州', 'GZ'],
  [520100, '贵阳', 'GY'],
  [230100, '哈尔滨', 'HEB'],
  [460100, '海口', 'HK'],
  [330100, '杭州', 'HZ'],
  [340100, '合肥', 'HF'],
  [150100, '呼和浩特', 'HHHT'],
  [370100, '济南', 'JN'],
  [530100, '昆明', 'KM'],
  [540100, '拉萨', 'LS'],
  [620100, '兰州', 'LZ'],
  [360100, '南昌', 'NC'],
  [320100, '南京', 'NJ'],
  [450100, '南宁', 'NN'],
  [310100, '上海', 'SH'],
  [440300, '深圳', 'SZ'],
  [210100, '沈阳', 'SY'],
  [130100, '石家庄', 'SJZ'],
  [140100, '太原', 'TY'],
  [120100, '天津', 'TJ'],
  [650100, '乌鲁木齐', 'WLMQ'],
  [420100, '武汉', 'WH'],
  [610100, '西安', 'XA'],
  [630100, '西宁', 'XN'],
  [350200, '厦门', 'XM'],
  [640100, '银川', 'YC'],
  [410100, '郑州', 'ZZ'],
]
/**
 * Sets the order of the hot cities. Each name must match one in `LARGE` exactly, since a name
 * without a match is silently dropped.
 */
const HOT = '北京 上海 广州 深圳 杭州 长沙 武汉 厦门 西安 昆明 成都 重庆'.split(' ')

/**
 * The initials come first because the grouping reads the first character: "BJ北京" goes under "B".
 */
const cities = LARGE.map(([id, name, initials]) => ({
  id,
  cityName: name,
  keyword: initials + name,
}))
/**
 * A Set keeps the order of first appearance, so `LARGE` must stay sorted by first letter for the
 * groups to be alphabetical.
 */
const letters = [...new Set(cities.map(({ keyword }) => keyword[0]))]

/** The large cities, shown if the server's list fails to load. */
export const builtInCities: CityTable = {
  hotCity: HOT.flatMap((name) => cities.filter(({ cityName }) => cityName === name)),
  list: letters.map((letter) => ({
    letter,
    data: cities.filter(({ keyword }) => keyword[0] === letter),
  })),
}
