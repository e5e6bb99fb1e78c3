/*
 * Lets the operator change a site setting or publish an app release, by writing straight to the
 * tables that the endpoints read. The actions just turn the text of a form into arguments for the
 * two exported functions.
 */
import type { Action } from '../../area'
import { add, now } from '../../core'
import type { Db } from '../../db'

/** Changes a site setting, as the operator would. */
export function changeSetting(db: Db, name: string, value: string) {
  // Values stay text, so a switch is turned on with '1': readers compare with that string.
  db.settings[name] = value
}

/** Publishes a new version of the app. */
export function releaseVersion(db: Db, type: 1 | 2, version: string, url = '') {
  const title = '发现新版本'
  add(db.versions, { type, version, title, content: '体验优化', url, created_at: now() })
}

export const actions: Action[] = [
  {
    title: '修改平台设置',
    fields: { name: '名称，如 close_login', value: '值' },
    run: (db, { name, value }) => changeSetting(db, name, value),
  },
  {
    title: '发布新版本',
    fields: { type: '1 安卓，2 iOS', version: '版本号', url: '下载地址或 App Store 编号' },
    // Anything but 2, including an empty field, is published as an Android release.
    run: (db, { type, version, url }) =>
      releaseVersion(db, Number(type) === 2 ? 2 : 1, version, url),
  },
]
