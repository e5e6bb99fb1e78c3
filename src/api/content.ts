/**
 * Paths of the `/qv-article` server area. member.ts also exports an `articleList` and an
 * `articleDetail`, with different paths, so the file named in an import decides which one is
 * called.
 */
export const articleList = '/qv-article/article/index'
export const singleIndex = '/qv-article/single/index'
export const courseCate = '/qv-article/article-cate/course-cate'
export const courseList = '/qv-article/article/course-list'
export const courseDetail = '/qv-article/article/course-view'
export const articleDetail = '/qv-article/article/view'
export const singleDetail = '/qv-article/single/view'
export const singlePassContent = '/qv-article/single/pass-content'
export const singleMobileEdit = '/qv-article/single/phone-authed' // POST with ?id=&merchant_id=
/**
 * `count` is no verb and would mean GET, hence the note.
 */
export const articleCount = '/qv-article/article/count' // POST with ?id=
export const courseOrder = '/qv-article/article/order' // GET
export { articles, whomArticles } from './member'
