/*
 * Defines the shape of a verification, the categories that exist, and the rows the table starts
 * with. A category's column map serves twice: it is sent to the client with the form, and
 * readValues walks through it to check and store the answers. A key added there is therefore asked
 * for and read without further code, except that values nested in options must be lifted out
 * first.
 */
import type { Columns, VerifyModel } from '../../../src/features/verify/entries'
import { daysAgo } from '../../core'

/** A verification that a member has submitted. */
export interface Verification {
  id: number
  member_id: number
  /** the key of its category */
  mode: string
  /** 0 in review, 1 accepted, -1 rejected */
  state: 0 | 1 | -1
  /**
   * Empty unless the entry was rejected.
   */
  reason: string
  values: VerifyModel
  created_at: number
}

export interface Category {
  title: string
  desc: string
  icon: string
  /** the roles that need it */
  from: string[]
  /**
   * Keyed by form field; a field without required may be left blank.
   */
  column: Columns
}

/**
 * This category has rules of its own: a format check, masking after submission, and the mark on
 * profiles once accepted.
 */
export const identity = 'id'

const required = (label: string) => ({ label, required: 1 })

/**
 * A Map returns undefined for an unknown mode, even for a word such as "constructor" that a plain
 * object would inherit. It also keeps this order when the forms are listed.
 */
export const categories = new Map<string, Category>(
  Object.entries({
    [identity]: {
      title: '实名认证',
      desc: '核验姓名与身份证',
      icon: 'iconv',
      from: ['person', 'agent'],
      column: {
        name: required('真实姓名'),
        value: required('身份证号'),
        pic: { label: '证件人像面' },
        pic2: { label: '证件国徽面' },
        sex: { ...required('性别'), type: 'radio', items: ['男', '女'] },
        area: required('户籍地区'),
        tel: { label: '联系电话' },
      },
    },
    education: {
      title: '学历认证',
      desc: '上传毕业证或学位证',
      icon: 'cuIcon-medal',
      from: ['person'],
      column: {
        name: { ...required('学历'), items: ['大专', '本科', '硕士', '博士'] },
        value: required('毕业院校'),
        pic: required('证书照片'),
        remark: { label: '备注' },
      },
    },
    licence: {
      title: '从业认证',
      desc: '营业执照或婚介师证书',
      icon: 'icondianpu',
      from: ['agent'],
      column: {
        name: required('机构名称'),
        pic: required('证照照片'),
        info: { label: '从业经历' },
      },
    },
  }),
)

/**
 * Member 6 has both an accepted identity and a rejected education entry, so the same member has
 * one locked and one editable form.
 */
export function verifications(): Verification[] {
  const accepted = (id: number, member_id: number, name: string, value: string, sex: string) => ({
    id,
    member_id,
    mode: identity,
    state: 1 as const,
    reason: '',
    values: { name, value, options: { sex, address: { detail: '江苏省, 南京市, 鼓楼区' } } },
    created_at: daysAgo(90),
  })
  return [
    accepted(1, 5, '许红梅', '320106197803120024', '女'),
    accepted(2, 6, '沈知行', '320106199508090015', '男'),
    {
      id: 3,
      member_id: 6,
      mode: 'education',
      state: -1,
      reason: '证书照片不清晰，请重新上传',
      values: { name: '硕士', value: '东南大学', options: {} },
      created_at: daysAgo(3),
    },
  ]
}
