/** The options that the platform offers to every shop, by the keys stored in books and bookings. */

/** The statuses of bookings. A key above 59 means that the event will not take place. */
export const statusNames: Record<string, string> = {
  1: '已定',
  2: '待定',
  3: '有意向',
  4: '已完成',
  60: '已退订',
}

export const customerSources: Record<string, string> = {
  1: '到店咨询',
  2: '朋友介绍',
  3: '老客户',
  4: '婚庆公司',
  5: '婚博会',
  6: '线上平台',
}

export const businessTypes: Record<string, string> = {
  1: '婚宴',
  2: '订婚宴',
  3: '生日宴',
  4: '满月宴',
  5: '寿宴',
  6: '公司年会',
}

export const hourText = (hour: number) => `${hour}:00`
export const lengthText = (minutes: number) =>
  minutes % 30 || minutes < 60 ? `${minutes}分钟` : `${minutes / 60}个小时`
export const gapText = (minutes: number) => (minutes ? lengthText(minutes) : '不间隔')

const byMinutes = (minutes: number[], text: (minutes: number) => string): Record<string, string> =>
  Object.fromEntries(minutes.map((each) => [each, text(each)]))

/** The index is the hour stored in `start_at` and `end_at`. */
export const clockTimes = Array.from({ length: 25 }, (_, hour) => hourText(hour))
export const orderLengths = byMinutes(
  [30, 60, 90, 120, 150, 180, 240, 300, 360, 420, 480, 540, 600, 720],
  lengthText,
)
export const gaps = byMinutes([0, 30, 60, 90, 120, 180, 240], gapText)
/** The limits to choose from, for orders in a day and in one time part. */
export const orderCounts = Array.from({ length: 30 }, (_, at) => at + 1)
