/*
 * Assembles the verification area: its table, its endpoints and its review backstage. The view
 * lists the entries in state 0 with their ids, and the action passes such an id and a reason to
 * reviewProof.
 */
import type { Area } from '../../area'
import type { Tables } from '../../db'
import { verificationsModule } from './endpoints'
import { reviewProof } from './rules'
import { categories, verifications } from './samples'

const tables = { verifications }

/**
 * Merges the table into the shared Db type, so that db.verifications type-checks in other modules.
 */
declare module '../../db' {
  interface Db extends Tables<typeof tables> {}
}

export default {
  title: '认证',
  tables,
  endpoints: [verificationsModule],
  private: { member: { verifications: ['values'] } },
  views: [
    {
      title: '待审核的认证',
      heads: ['编号', '会员编号', '类目', '名称'],
      rows: (db) =>
        db.verifications
          .filter(({ state }) => state === 0)
          .map(({ id, member_id, mode, values }) => [
            id,
            member_id,
            categories.get(mode)?.title,
            values.name,
          ]),
    },
  ],
  actions: [
    {
      title: '审核认证',
      fields: { id: '认证编号', reason: '拒绝原因（留空即通过）' },
      run: (db, { id, reason }) => reviewProof(db, id, reason),
    },
  ],
} satisfies Area
