/*
 * Registers the table of matchmakers' notes with its endpoints, and lists the notes' text as
 * private.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { followUpsModule } from './endpoints'
import { followUps } from './samples'

const tables = { followUps }

declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '红娘跟进',
  tables,
  endpoints: [followUpsModule],
  private: { member: { followUps: ['content'] } },
} satisfies Area
