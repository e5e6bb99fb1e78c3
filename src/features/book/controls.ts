import type { Route } from '@/utils/router'
import type { Id } from '@/utils/values'

/** A round button that opens a page for a book. */
export interface BookControl {
  name: string
  icon: string
  /** its explanation in the hint below the list */
  hint: string
  route: (id: Id) => Route
}

export const editBook: BookControl = {
  name: '编辑',
  icon: 'i-tabler-pencil',
  hint: '为编辑按钮',
  route: (id) => ({ route: '/pages/merchant/books/edit', query: { type: 'edit', id } }),
}

export const shareBook: BookControl = {
  name: '授权',
  icon: 'i-tabler-share',
  hint: '为档期本的授权管理',
  route: (id) => ({ route: '/pages/merchant/books/auth', query: { id } }),
}

const calendar = (route: string): BookControl => ({
  name: '档期',
  icon: 'i-tabler-calendar-plus',
  hint: '为查看或添加档期本的档期占用信息',
  route: (id) => ({ route, query: { type: 'planIndex', id } }),
})
export const ownCalendar = calendar('/pages/merchant/plan/index')
export const staffCalendar = calendar('/pages/staff/apply/plan/index')
