/*
 * Lets a member apply for a shop and see how the application stands. An application waits in state
 * 2 until the operator sets it to 1 or -1, and a refused member may send a new one, which replaces
 * the old. Once a shop exists, its own status is reported instead of the application.
 */
import { merchantMemberIndex } from '../../../src/api/merchantCentre'
import { merchantCateNoParent, merchantCreate } from '../../../src/api/merchants'
import { add, type Call, findOrRefuse, type Module, now, refuse, remove, text } from '../../core'
import type { Db } from '../../db'
import { readMobile, readPictures } from '../../fields'
import { hashPassword, type Member } from '../members/samples'
import { address } from '../regions/rules'
import { applicationOf, readDistrict } from './rules'

/** The member's shop, or their application if the shop does not exist yet. */
function standingOf(db: Db, member: Member) {
  const shop = db.merchants.find(({ id }) => id === member.merchant_id)
  if (shop)
    return { id: shop.id, title: shop.title, state: shop.status, created_at: shop.create_at }
  const application = applicationOf(db, member)
  if (!application) return null
  // The password hash is taken out before the record goes to the app.
  const { password: _, ...open } = application
  return { ...open, ...address(open.area_id) }
}

const isOpen = (db: Db) => db.settings.merchant_register_open === '1'

function readPassword({ password, re_pass }: Call['body']) {
  // A missing password and an empty one count as equal, so the form may leave both out. An empty
  // string is then stored instead of a hash.
  if ((password ?? '') !== (re_pass ?? '')) refuse('两次输入的密码不一致')
  return password ? hashPassword(String(password)) : ''
}

function apply(db: Db, member: Member, body: Call['body']) {
  if (member.merchant_id) refuse('您已经有店铺了', 409)
  if (!isOpen(db)) refuse('暂未开放入驻')
  const before = applicationOf(db, member)
  if (before?.state === 2) refuse('您的申请正在审核中', 409)
  // 0 means that no category was chosen. In that case hangye must be filled in below.
  const cate_id = Number(body.cate_id)
    ? findOrRefuse(db.merchantCates, body.cate_id, '职业不存在').id
    : 0
  // All fields are read while the argument is being built, so a refusal stops before anything is
  // added and the earlier application survives.
  const { id } = add(db.shopApplications, {
    member_id: member.id,
    state: 2,
    refusal_cause: '',
    cate_id,
    hangye: text(body.hangye) || (cate_id ? '' : refuse('请选职业或手动填写')),
    title: text(body.title) || refuse('请填写称呼'),
    mobile: readMobile(body.mobile, '手机号码格式不正确'),
    description: text(body.description),
    area_id: readDistrict(body),
    address_details: text(body.address_details),
    logo: text(body.logo),
    banner: text(body.banner),
    environment: readPictures(body.environment),
    store_pid: text(body.store_pid),
    password: readPassword(body),
    created_at: now(),
  })
  // Removed after the new one is stored, so a member keeps a single application.
  if (before) remove(db.shopApplications, before)
  return { id }
}

export const applyingModule: Module = ({ db, get, post }) => {
  get(merchantCateNoParent, () => db.merchantCates)

  get(merchantMemberIndex, (call) => ({
    merchant: standingOf(db, call.me()),
    config: { is_register_open: Number(isOpen(db)) },
  }))

  // One address serves both uses: with getMerchant in the body it reports the standing, without it
  // the body is taken as an application.
  post(merchantCreate, ({ me, body }) =>
    body.getMerchant ? standingOf(db, me()) : apply(db, me(), body),
  )
}
