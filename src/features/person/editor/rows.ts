import type { Labels } from '@/composables'

/** A row of a profile editor. The server sends the options and how many can be chosen. */
export interface ProfileRow {
  label: string
  column: string
  kind: 'text' | 'multiline' | 'choice' | 'region' | 'date' | 'picture'
  /** the field with the displayed text, if it is not the field itself */
  shown?: string
  /** shown only if the server sends a list of hidden fields that does not contain this one */
  optional?: boolean
}

const row = (
  label: string,
  column: string,
  kind: ProfileRow['kind'] = 'choice',
  more?: Partial<ProfileRow>,
): ProfileRow => ({ label, column, kind, ...more })

const measure = (label: string, column: string) =>
  row(label, column, 'choice', { shown: `${column}_text` })
const optional = { optional: true }

const NAMES = [row('昵　称', 'nickname', 'text'), row('姓　名', 'realname', 'text')]
const SEX = row('性　别', 'sex')
const BIRTHDAY = row('生　日', 'birthday', 'date')
const NATURE = [row('性 格', 'good_bad'), row('爱 好', 'strengths')]
const ORIGIN = row('籍 贯', 'address_name', 'region', optional)
const DEGREE = row('学 历', 'degree')
const ETHNIC = row('民 族', 'ethnic')
const STANDING = [
  measure('身 高', 'height'),
  measure('体 重', 'weight'),
  row('月收入', 'incom'),
  DEGREE,
  row('婚 况', 'marital_status'),
  row('购房情况', 'house'),
  row('购车情况', 'car'),
  row('何时结婚', 'how_long'),
  row('有没有孩子', 'child'),
  row('是否想要孩子', 'want_child'),
]
const HABITS = [row('生 肖', 'zodiac'), row('是否吸烟', 'smoke'), row('是否喝酒', 'drink'), ETHNIC]
const WISHED_FIRST = [
  measure('年 龄', 'year'),
  ORIGIN,
  row('住址区域', 'resident_address', 'region', optional),
]

export const INTRODUCTION = row('自我介绍', 'introduce', 'multiline')

export const PERSON_ROWS = [
  ...NAMES,
  SEX,
  BIRTHDAY,
  ...NATURE,
  ORIGIN,
  row('居住地', 'resident_address', 'region', optional),
  ...STANDING,
  row('职业', 'major'),
  row('职业描述', 'major_desc', 'multiline'),
  ...HABITS,
]

export const CRITERIA_ROWS = [...WISHED_FIRST, ...NATURE, ...STANDING, ...HABITS]

/** The criteria that a matchmaker can edit for a single. */
export const MANAGED_CRITERIA_ROWS = [...WISHED_FIRST, ...STANDING, ...HABITS]

export const MATCHMAKER_ROWS = [
  ...NAMES,
  row('手机号', 'mobile', 'text'),
  row('微信号', 'wechat', 'text'),
  row('微信二维码', 'resident_address', 'picture', optional),
  SEX,
  ...[BIRTHDAY, row('服务区域', 'address_name', 'region'), DEGREE, ETHNIC].map((each) => ({
    ...each,
    ...optional,
  })),
]

/** The fields' labels, which are also used to ask about a field that somebody else has changed. */
export const LABELS: Labels = {
  ...Object.fromEntries(
    [INTRODUCTION, ...MATCHMAKER_ROWS, ...CRITERIA_ROWS, ...PERSON_ROWS].map((each) => [
      each.shown ?? each.column,
      each.label.replace(/\s/g, ''),
    ]),
  ),
  portrait: ['形象照'],
}
