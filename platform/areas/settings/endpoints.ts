/*
 * Answers the app's requests for settings, adverts, releases and help articles, straight from the
 * tables. Settings and adverts can be asked for several at a time, as names joined with commas,
 * and come back as an object keyed by those names.
 */
import * as common from '../../../src/api/common'
import * as api from '../../../src/api/member'
import { art } from '../../art'
import { findOrRefuse, type Module, text } from '../../core'

/**
 * Numeric collation compares the parts of a version as numbers, so 1.10.0 comes after 1.9.0. Plain
 * text order would reverse them.
 */
const compareVersions = new Intl.Collator('en', { numeric: true }).compare

export const settingsModule: Module = ({ db, get }) => {
  get(common.configList, ({ query }) => {
    const names = text(query.field).split(',')
    return {
      ...Object.fromEntries(names.map((name) => [name, db.settings[name]])),
      common_params: { loginBg: art('couple', 'sign-in') },
    }
  })

  get(api.configDisplay, () => ({ menuDisplay: db.display }))

  get(common.advList, ({ query }) => {
    const places = text(query.location).split(',')
    const at = (place: string) => db.adverts.filter((advert) => advert.location === place)
    // A place without adverts still gets its key, with an empty list.
    return Object.fromEntries(places.map((place) => [place, at(place)]))
  })

  // With an installed version in the query, only a newer release is returned. Otherwise all are
  // listed.
  get(common.versionsIndex, (call) => {
    const { type, version } = call.query
    // filter makes a new array, so the sort leaves the order of the table alone.
    const releases = db.versions
      .filter((each) => !type || String(each.type) === type)
      .sort((a, b) => compareVersions(b.version, a.version))
    if (!version) return call.page(releases)
    // The list runs from newest to oldest, so the first match is the latest release: with 1.0.0
    // installed and 1.1.0 and 1.2.0 published, it is 1.2.0. An up-to-date app gets undefined.
    return releases.find((each) => compareVersions(each.version, version) > 0)
  })
  get(common.versionsView, ({ query }) => findOrRefuse(db.versions, query.id))

  get(common.helperIndex, (call) => call.page(db.helpArticles))
  get(common.helperView, ({ query }) => findOrRefuse(db.helpArticles, query.id))
}
