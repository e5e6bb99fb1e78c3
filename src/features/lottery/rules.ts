import { $mAssetsPath, int, isOne } from '@/utils'
import type { DrawAnswer, LotteryView, OrderTarget, Prize, PrizeTarget } from './types'

/** The number of cells in the grid and on the wheel. */
export const CELLS = 8

/** Arranges up to seven awards and at least one blank cell in random order. */
export function arrangeCells(awards: Prize[]): Prize[] {
  const blank: Prize = { title: '谢谢参与', cover: $mAssetsPath.thanks }
  return Array.from({ length: CELLS }, (_, at) => (at < CELLS - 1 && awards[at]) || blank)
    .map((cell) => ({ cell, lot: Math.random() }))
    .sort((a, b) => a.lot - b.lot)
    .map(({ cell }) => cell)
}

/**
 * The cells and the index of the one that was drawn. If the award has no cell, it replaces another
 * one, because the highlight must not stop on a prize that was not won.
 */
export function winnerOf(cells: Prize[], drawn: DrawAnswer, awards: Prize[] = []) {
  const { award_id, award_title = '' } = drawn
  const isWon = ({ id }: Prize) => int(id) === int(award_id)
  const fitting = cells.flatMap((cell, at) => (isWon(cell) ? at : []))
  if (fitting.length) return { cells, winner: fitting[Math.floor(Math.random() * fitting.length)] }

  const winner = Math.max(
    0,
    cells.findIndex(({ id }) => id),
  )
  const prize = awards.find(isWon) ?? { id: award_id, title: award_title }
  return { cells: cells.map((cell, at) => (at === winner ? prize : cell)), winner }
}

/**
 * The path of the highlight from the cell `start` to the winning one. Each step has a cell and the
 * delay before it in milliseconds.
 */
export function walk(start: number, winner: number): [cell: number, delay: number][] {
  const steps = 6 * CELLS + ((winner - start - 1 + CELLS) % CELLS) + 1
  return Array.from({ length: steps }, (_, step) => [
    (start + step + 1) % CELLS,
    step === 0 ? 0 : step < 4 || step >= 6 * CELLS ? 360 : 36,
  ])
}

/** Why the member cannot draw at this Unix time, or an empty string if they can. */
export function refusalOf({ drawNum, activity }: LotteryView, now: number): string {
  if (int(drawNum ?? 1) < 1) return '今日抽奖次数已用完'
  if (now < int(activity?.start_time)) return '该活动还未开始'
  return now > (int(activity?.end_time) || now) ? '该活动已结束' : ''
}

export const resultText = ({ award_id, award_title }: DrawAnswer) =>
  award_id ? `恭喜中奖，您将获得 ${award_title}` : '很遗憾，大奖与您擦肩而过！'

/** The product that a prize pays for, if it is a coupon that can still be used. */
export const orderTarget = (type?: string, target?: PrizeTarget | null): OrderTarget | undefined =>
  type === 'coupon' && isOne(target?.state) ? target?.options?.toOrder : undefined
