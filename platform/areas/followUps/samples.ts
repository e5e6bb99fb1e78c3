/*
 * Defines the follow-up note, its types and the sample notes. `TYPES` drives the rest: a note's
 * `type` is a key in it, and its `status` is a key in that type's own status list. The samples are
 * dated relative to today, so the calendar has past, present and coming entries.
 */
import dayjs from 'dayjs'
import type { FollowUpType } from '../../../src/features/followUp/followUp'
import { art } from '../../art'
import { personId } from '../persons/samples'

/** A matchmaker's note on a single. */
export interface FollowUp {
  id: number
  /** who wrote it */
  member_id: number
  person_id: number
  type: string
  status: string
  /** "YYYY-MM-DD" and "HH:mm", or empty */
  plan_date: string
  plan_time: string
  content: string
  covers: string[]
  created_at: number
  updated_at: number
}

/**
 * Each key must equal its `value`, since notes are looked up by key. A type without `timeLable`
 * has no planned day and is listed under the day it was written; one without `status` offers no
 * statuses.
 */
export const TYPES: Record<string, FollowUpType & { style: string }> = {
  1: {
    value: '1',
    name: '电话回访',
    style: 'bg-blue',
    timeLable: '回访时间',
    status: { 1: '待回访', 2: '已回访', 3: '未接通' },
  },
  2: {
    value: '2',
    name: '安排约见',
    style: 'bg-purple',
    timeLable: '约见时间',
    status: { 1: '待见面', 2: '已见面', 3: '已取消' },
  },
  3: { value: '3', name: '到店面谈', style: 'bg-orange', timeLable: '到店时间' },
  4: { value: '4', name: '备注', style: 'bg-green' },
}

/** single, type, status, days from today, time, note */
const notes: [number, string, string, number, string, string][] = [
  [1, '4', '', -12, '', '性格稳重，话不多。希望对方在南京定居，父母不干涉。'],
  [1, '1', '2', -6, '19:30', '看过三位女士的资料，对苏老师印象最好，愿意先见一面。'],
  [2, '1', '2', -4, '12:30', '期末比较忙，周末有空，见面地点希望离鼓楼近一些。'],
  [3, '1', '3', -1, '18:00', '在手术，未接通，改天再打。'],
  [1, '2', '1', 0, '15:00', '和苏婉清在颐和路的咖啡馆见面，提前半小时提醒双方。'],
  [4, '1', '1', 0, '20:00', '问问上周活动的感受，是否愿意和韩先生继续了解。'],
  [5, '3', '', 0, '10:30', '来店补充学历证明，顺便更新形象照。'],
  [6, '2', '1', 2, '14:00', '和陆医生约在玄武湖散步，下雨就改到店里。'],
  [7, '1', '1', 5, '11:00', '入会满一个月，回访是否需要调整择偶条件。'],
]

export const followUps = (): FollowUp[] =>
  notes.map(([person, type, status, days, plan_time, content], at) => {
    const day = dayjs().add(days, 'day')
    // Written yesterday at the latest: a visit planned in 5 days gives -1, a call 6 days ago gives
    // -6.
    const written = dayjs().add(Math.min(days, -1), 'day').unix()
    // An empty time also leaves `plan_date` empty. Equal creation and update times make the
    // samples count as unedited.
    return {
      id: at + 1,
      member_id: 5,
      person_id: personId(person),
      type,
      status,
      plan_date: plan_time && day.format('YYYY-MM-DD'),
      plan_time,
      content,
      covers: at === 4 ? [art('cake', 'cafe')] : [],
      created_at: written,
      updated_at: written,
    }
  })
