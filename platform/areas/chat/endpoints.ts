/*
 * Serves the help page: service hours, a list of managers and question titles, and then one
 * question with its answer.
 */
import * as api from '../../../src/api/question'
import type { Answered, ServiceConfig } from '../../../src/features/chat/service/types'
import { findOrRefuse, type Module } from '../../core'

const platformManagers = [
  { name: '婚宴顾问 小林', time: '每天 9:00-21:00', phone: '0591-88886601' },
  { name: '商家入驻 小周', time: '工作日 9:00-18:00', phone: '0591-88886602' },
]

export const questionsModule: Module = ({ db, get }) => {
  get(api.questionsIndex, ({ query }): ServiceConfig => {
    // A missing, zero or non-numeric `merchant_id` means the platform. Another number has to match
    // a merchant.
    const shop = Number(query.merchant_id) ? findOrRefuse(db.merchants, query.merchant_id) : null
    // Without a shop the id is undefined, which equals no `merchant_id`. The platform's questions,
    // read with 0, are therefore not listed twice.
    const questionsOf = (id?: number) => db.questions.filter((each) => each.merchant_id === id)
    return {
      config: {
        service_mobile: '400-800-6600',
        service_working_hours: '每天 9:00-21:00',
        service_on_line_working_hours: '工作日 9:00-18:00',
      },
      manager: {
        title: '客户经理',
        data: shop
          ? [{ name: shop.title, time: '每天 9:00-21:00', phone: shop.mobile }]
          : platformManagers,
      },
      questions: [...questionsOf(shop?.id), ...questionsOf(0)].map(({ id, title }) => ({
        id,
        title,
      })),
    }
  })
  get(api.questionsView, ({ query }): Answered => findOrRefuse(db.questions, query.id))
}
