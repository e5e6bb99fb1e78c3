/*
 * Builds the public page of a single: profile, wishes and the contact details of their matchmaker.
 * The endpoint passes the viewer to publicPerson, which decides whether the profile may be seen,
 * removes its hidden fields and lets contacts decide what the viewer learns about the matchmaker.
 * If there is no visible profile but the member is a matchmaker, the answer points to the
 * matchmaker's own page.
 */
import { personOne } from '../../../src/api/dating'
import type { ContactBlock } from '../../../src/features/person/blocks'
import type { PublicPage, PublicPerson } from '../../../src/features/person/publicPage'
import type { Module } from '../../core'
import type { Db } from '../../db'
import type { Member } from '../members/samples'
import { keyFacts, row, wishes, yearAndAge } from './record'
import { listedPersons, personOf, shownOf } from './rules'
import type { Matchmaker, Person } from './samples'

/**
 * The page takes the member id, not the id of the matchmaker profile.
 */
const homeOf = ({ member_id }: Matchmaker) => `/pages/dating/matchmaker?id=${member_id}`

/** The contact details of a single's matchmaker, which only members can see. */
function contacts(db: Db, person: Person, viewer: Member | null): ContactBlock {
  const header = { title: '联系红娘', desc: '想认识Ta，请红娘牵线', icon: 'cuIcon-phone' }
  // A person's matchmaker_id holds a member id, hence the comparison with member_id. The value 0
  // stands for no matchmaker.
  const keeper = db.matchmakers.find(({ member_id }) => member_id === person.matchmaker_id)
  if (!keeper) return { header: { ...header, err: 'Ta还没有专属红娘' } }
  // Contact fields that the matchmaker has hidden are undefined here, and the filter on `val`
  // below leaves them out.
  const { portrait, nickname, mobile, wechat, resident_address } = shownOf(keeper)
  const ways = [
    { name: '电话', val: mobile, hint: '拨打', type: 'call' },
    { name: '微信', val: wechat, hint: '复制', type: 'copy' },
    { name: '微信二维码', val: resident_address, hint: '查看', type: 'image' },
  ]
  // Without a signed-in viewer the list is empty, so the numbers are not in the answer at all and
  // the page has nothing to conceal.
  return {
    header: { ...header, err: viewer ? '红娘还没有留下联系方式' : '登录后可查看红娘的联系方式' },
    user: { portrait, name: nickname, hint: '专属红娘', url: homeOf(keeper) },
    list: viewer ? ways.filter(({ val }) => val) : [],
  }
}

/**
 * A single's public profile. If they have not agreed to be listed, only they themselves can see it.
 */
export function publicPerson(
  db: Db,
  memberId: unknown,
  viewer: Member | null,
): PublicPerson | null {
  // For a visitor who is not signed in, viewer?.id is undefined and equals no member id, so the
  // listing alone decides. A missing profile and an unlisted one both give null.
  const person = personOf(db, memberId)
  if (!person || (person.member_id !== viewer?.id && !listedPersons(db).includes(person)))
    return null
  // The owner gets the reduced record too and so sees the page as others do.
  const shown = shownOf(person)
  const { portrait, nickname: name, sex, introduce: content, covers: images } = shown
  // The album is sent if there is a text or at least one picture. Hidden fields count as empty.
  const album = { title: '我的相册', icon: 'icontupian', content, images }
  return {
    self: {
      main: { portrait, name, sex, ...yearAndAge(shown) },
      mainItem: keyFacts(shown),
      basic: [
        row('体重', shown.weight_text),
        row('籍贯', shown.address_name),
        row('民族', shown.ethnic),
        row('购房', shown.house),
        row('购车', shown.car),
        row('吸烟', shown.smoke),
        row('饮酒', shown.drink),
      ],
      album: content || images?.length ? album : undefined,
    },
    obj: { basic: wishes(person) },
    matchmaker: contacts(db, person, viewer),
  }
}

export const publicPageModule: Module = ({ db, get }) => {
  get(personOne, ({ query, viewer }): PublicPage => {
    const person = publicPerson(db, query.member_id, viewer)
    const matchmaker = db.matchmakers.find(({ member_id }) => member_id === Number(query.member_id))
    // This tests whether a positive id was asked for and does not look up any posts.
    const hasPosts = Number(query.member_id) > 0 || Number(query.bmid) > 0
    return {
      person,
      options: {
        back: !person && matchmaker ? homeOf(matchmaker) : '',
        switch: { discover: hasPosts ? 1 : 0, aboutMe: 1, aboutObj: 1, album: 1, matchmaker: 1 },
        labels: {
          me: { title: '关于我', desc: 'About Me', icon: 'icongerenziliao' },
          object: { title: '我想遇见', desc: 'Looking For', icon: 'iconguanzhu' },
          discover: { title: '最新动态', desc: 'New Posting', icon: 'iconxinpin2' },
        },
      },
    }
  })
}
