/*
 * Answers the member-info request for the two dating centres, chosen by `cardType`. The response
 * is the ordinary member record with the centre's labels, menus and footer laid over it. Card type
 * 3 gets the matchmaker's menu, and 2 gets the one for singles. The menus are built anew for each
 * request, since the matchmaker's one depends on the member's id and role.
 */
import { memberInfo } from '../../../src/api/member'
import type { CentreEntry, DatingMember } from '../../../src/features/portal/types'
import type { Module } from '../../core'
import { memberRecord } from '../members/record'
import type { Member } from '../members/samples'
import { AGENT_CARD } from '../persons/rules'

/**
 * Each link made here carries `isLogin: 1`, in the menus as well as in the footer.
 */
const link = (title: string, icon: string, url: string) => ({ title, icon, url, isLogin: 1 })

const singleMenu = () => [
  {
    title: '我的相亲',
    icon: 'iconguanzhu',
    child: [
      link('相亲资料', 'icongerenziliao', '/pages/user/userinfo/personinfo'),
      link('我的动态', 'icontupian', '/pages/dating/discover/mine'),
      link('发动态', 'iconpinglun', '/pages/bedate/discover/add'),
      link('我的订单', 'iconquanbudingdan', '/pages/order/order?state=-1'),
    ],
  },
  {
    title: '去认识',
    icon: 'iconcainixihuan',
    child: [
      link('相亲活动', 'iconrili', '/pages/dating/cate'),
      link('单身列表', 'iconcainixihuan', '/pages/dating/single?getType=all'),
      link('找红娘', 'icontuandui', '/pages/dating/matchmakers'),
      link('实体店', 'icondianpu', '/pages/dating/merchant'),
    ],
  },
]

/**
 * The menu has the same entries whether or not the member is a matchmaker. The role travels along
 * as `auth`, and the fields beside it say what happens to those without it, so no entry is
 * filtered out here.
 */
function agentMenu({ id, is_datingAgent: auth }: Member) {
  /**
   * An entry for matchmakers. It leads others to the matchmaker's card, or is hidden from them with
   * 0.
   */
  const forAgents = (entry: CentreEntry, rolelessDisplay = 1) => ({
    ...entry,
    auth,
    authRedirect: AGENT_CARD,
    rolelessDisplay,
  })
  // Only the first group is wrapped in `forAgents`; the common tools carry no role check. The link
  // to one's own page is the one entry with 0, because it holds the member's own id and has no use
  // for somebody who isn't a matchmaker.
  return [
    {
      title: '红娘工作台',
      icon: 'iconfuwuguanli',
      child: [
        forAgents(link('单身管理', 'iconqunzu1', '/pages/dating/manage/single')),
        forAgents(link('待办跟进', 'iconnaozhong', '/pages/dating/manage/todo')),
        forAgents(link('我的案例', 'icontupian', '/pages/dating/discover/mine')),
        forAgents(link('我的主页', 'icongerenziliao', `/pages/dating/matchmaker?id=${id}`), 0),
      ],
    },
    {
      title: '常用工具',
      icon: 'iconfuwu',
      child: [
        link('生肖对照', 'iconrili', '/pages/dating/ziodacYear'),
        link('城市红娘', 'icontuandui', '/pages/dating/city'),
        link('实体店', 'icondianpu', '/pages/dating/merchant'),
        link('邀请单身', 'iconfenxiang', '/pages/profile/share'),
      ],
    },
  ]
}

export const centresModule: Module = ({ db, get }) => {
  get(
    memberInfo,
    (call) => {
      const member = call.me()
      // The `when` condition below admits only '2' and '3', so anything other than '3' at this
      // point is the singles' centre.
      const centre = {
        toggle: { verifyBtn: 1 },
        is_datingSingle_text: member.is_datingSingle ? '婚恋会员' : '',
        is_datingAgent_text: member.is_datingAgent ? '认证婚介' : '',
        menuList: call.query.cardType === '3' ? agentMenu(member) : singleMenu(),
        footerMenu: [
          link('联系客服', 'iconkefu1', '/pages/product/service/index'),
          link('交友须知', 'icongonggao', '/pages/public/notice/notice?mode=dating'),
        ],
      } satisfies DatingMember
      // `centre` is spread last, so its fields replace those of the same name in the member
      // record.
      return { ...memberRecord(db, member), ...centre }
    },
    { when: ({ query }) => query.cardType === '2' || query.cardType === '3' },
  )
}
