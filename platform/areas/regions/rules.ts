import { areaList } from '@vant/area-data'
import type { Db } from '../../db'

/** A province (level 1), city (2) or district (3); ids are the official six-digit codes. */
export interface Region {
  id: number
  pid: number
  level: 1 | 2 | 3
  title: string
}

/** These four cities have no districts: 东莞, 中山, 儋州 and 嘉峪关. */
const UNDIVIDED = ['4419', '4420', '4604', '6202']

export const regions: Region[] = (
  [
    [areaList.province_list, 1],
    [areaList.city_list, 2],
    [areaList.county_list, 3],
  ] as const
).flatMap(([list, level]) =>
  Object.entries(list)
    .filter(([code]) => level < 3 || !UNDIVIDED.includes(code.slice(0, 4)))
    .map(([code, title]) => {
      const id = Number(code)
      return { id, pid: parentOf(id, level), level, title }
    }),
)

function parentOf(id: number, level: Region['level']): number {
  const step = { 1: 0, 2: 10000, 3: 100 }[level]
  return step && id - (id % step)
}

const byId = new Map(regions.map((region) => [region.id, region]))

/** The id of the smallest region that a record names. */
export const regionIn = (sent: { area_id?: unknown; city_id?: unknown }) =>
  Number(sent.area_id) || Number(sent.city_id) || 0

/** The names and ids of a region and of the regions that contain it. */
export function address(regionId: number) {
  const levels: (Region | undefined)[] = []
  for (let region = byId.get(regionId); region; region = byId.get(region.pid))
    levels[region.level] = region
  const [, province, city, area] = levels
  return {
    province_id: province?.id ?? 0,
    city_id: city?.id ?? 0,
    area_id: area?.id ?? 0,
    province: province?.title ?? '',
    city: city?.title ?? '',
    area: area?.title ?? '',
  }
}

export interface Position {
  longitude: number
  latitude: number
}

/** The distance in a straight line, in metres. */
export function metres(a: Position, b: Position): number {
  const rad = (degrees: number) => (degrees * Math.PI) / 180
  const half = (from: number, to: number) => Math.sin(rad(to - from) / 2) ** 2
  const arc =
    half(a.latitude, b.latitude) +
    Math.cos(rad(a.latitude)) * Math.cos(rad(b.latitude)) * half(a.longitude, b.longitude)
  return 2 * 6_371_000 * Math.asin(Math.sqrt(arc))
}

/** The same in kilometres, with one decimal. */
export const kilometres = (a: Position, b: Position) => Math.round(metres(a, b) / 100) / 10

/** The centres of large cities: district, longitude, latitude. */
const centres: [number, number, number][] = [
  [110101, 116.42, 39.93],
  [120101, 117.21, 39.12],
  [130102, 114.54, 38.04],
  [140106, 112.56, 37.86],
  [150102, 111.67, 40.86],
  [210102, 123.42, 41.79],
  [220102, 125.35, 43.86],
  [230102, 126.62, 45.76],
  [310101, 121.49, 31.23],
  [320102, 118.8, 32.05],
  [330102, 120.17, 30.24],
  [340103, 117.26, 31.88],
  [350102, 119.3, 26.08],
  [360102, 115.9, 28.69],
  [370102, 117.08, 36.67],
  [410102, 113.61, 34.75],
  [420102, 114.31, 30.6],
  [430102, 113.03, 28.19],
  [440104, 113.27, 23.13],
  [440304, 114.05, 22.54],
  [450102, 108.37, 22.85],
  [460106, 110.33, 20.03],
  [500103, 106.57, 29.55],
  [510104, 104.08, 30.66],
  [520102, 106.71, 26.57],
  [530102, 102.71, 25.04],
  [540102, 91.14, 29.65],
  [610102, 108.96, 34.27],
  [620102, 103.83, 36.06],
  [630102, 101.8, 36.6],
  [640104, 106.29, 38.47],
  [650102, 87.63, 43.79],
]

/**
 * Estimates the district of a position from the nearest shop or city centre, as there is no map.
 */
export function districtAt(db: Db, position: Position): number {
  const known = [
    ...db.merchants,
    ...centres.map(([area_id, longitude, latitude]) => ({ area_id, longitude, latitude })),
  ]
  const near = known.map((place) => kilometres(place, position))
  return known[near.indexOf(Math.min(...near))].area_id
}
