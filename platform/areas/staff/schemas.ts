import { getTable } from '../../../src/api/common'
import type { Module } from '../../core'

const allTable = {
  promoter: ['id', 'member_id', 'level', 'user_brokerage', 'status'],
  promoter_level: ['id', 'name', 'rate'],
  promoter_poster: ['id', 'cover', 'sort'],
}
const allTableNew = {
  promoter: ['id', 'merchant_id', 'member_id', 'promoter_level_id', 'user_brokerage', 'status'],
  promoter_level: ['id', 'merchant_id', 'name', 'rate'],
}

/** The local platform has no database, so the page compares two invented schemas. */
export const schemasModule: Module = ({ get }) => {
  get(getTable, (call) => {
    call.myShop()
    return { mono: { log: { allTable } }, multi: { log: { allTableNew } } }
  })
}
