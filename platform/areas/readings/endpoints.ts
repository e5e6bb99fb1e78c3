/*
 * Serves articles and paid courses from the same readings and categories. Most handlers begin with
 * the readings open to the viewer and narrow them by category, id or shop, so access is decided by
 * the rules module. Categories form a tree through `pid`, which the article list walks both to
 * build its menu and to gather the readings below a category. Buying places an order and returns
 * the route to it.
 */
import * as api from '../../../src/api/content'
import type {
  ArticleCate,
  ArticleListAnswer,
  CourseCates,
} from '../../../src/features/reading/types'
import { art } from '../../art'
import { findOrRefuse, type Module, refuse } from '../../core'
import { courseCard, orderRoute, readingRecord } from './record'
import { isOpenTo, mayRead, placeOrder, readingRoute, readingsFor } from './rules'

export const readingsModule: Module = ({ db, get }) => {
  const children = (id: number) => db.articleCates.filter(({ pid }) => pid === id)
  // Ends at categories without children, which get an empty `child` list. The `pid` links must not
  // form a circle, or this and `within` would never end.
  const tree = ({ id, title }: { id: number; title: string }): ArticleCate => ({
    id,
    title,
    child: children(id).map(tree),
  })
  // The category itself comes first, so readings placed directly in a parent are found along with
  // those further down.
  const within = (id: number): number[] => [id, ...children(id).flatMap((cate) => within(cate.id))]

  get(api.articleList, (call): ArticleListAnswer => {
    // `cate_id` selects the readings, while `cateList_id` only selects the title and falls back to
    // the same category.
    const { cate_id = 6, cateList_id = cate_id } = call.query
    const cate = findOrRefuse(db.articleCates, cate_id, '分类不存在')
    if (!isOpenTo(db, call.viewer, cate)) refuse('此分类仅供商家内部查看', 403)
    const shelves = within(cate.id)
    const found = readingsFor(db, call.viewer).filter((each) => shelves.includes(each.cate_id))
    // The menu offers the top categories of the same merchant as the chosen one, without courses
    // or any that the viewer may not open.
    const roots = children(0).filter(
      (root) =>
        !root.is_course && root.merchant_id === cate.merchant_id && isOpenTo(db, call.viewer, root),
    )
    return {
      models: call.page(found, 15).map(({ id, title, cover, description, updated_at }) => ({
        id,
        title,
        cover,
        description,
        updated_at,
      })),
      cates: { cate: roots.map(tree) },
      title: db.articleCates.find(({ id }) => id === Number(cateList_id))?.title,
    }
  })

  get(api.articleDetail, ({ query, viewer }) => {
    const found = readingsFor(db, viewer).find(({ id }) => String(id) === query.id)
    // An unknown reading and one that the viewer may not see both give a null model instead of a
    // refusal.
    return found ? readingRecord(db, found, viewer) : { model: null }
  })

  get(api.courseOrder, (call) => {
    const buyer = call.me()
    const reading = findOrRefuse(readingsFor(db, buyer), call.query.id)
    // Checked before the order is placed, so nobody gets an order for a reading already open to
    // them.
    if (mayRead(db, buyer, reading)) refuse('此内容无需购买')
    return { route: orderRoute(placeOrder(db, buyer, reading)) }
  })

  get(api.courseCate, (): CourseCates => {
    const list = db.articleCates
      .filter((cate) => cate.is_course)
      .map(({ id, title }) => {
        const own = db.readings.filter(({ cate_id }) => cate_id === id)
        // Every reading adds a cover, but only those with a price other than zero become linked
        // banners.
        const sold = own.filter(({ price }) => price)
        const advs = sold.map((each) => ({ cover: each.cover, jump_link: readingRoute(each) }))
        return { id, title, covers: own.map(({ cover }) => cover), advs }
      })
    const share = {
      title: 'Pomari课堂',
      discription: '跟着行家学备婚',
      logo: art('stage', 'courses'),
    }
    return { list, share }
  })

  get(api.courseList, (call) => {
    // A missing shop becomes `NaN`, which is falsy, so readings of all shops pass. A missing
    // category also becomes `NaN`, which equals nothing, and the list is empty.
    const [cate, shop] = [call.query.cate_id, call.query.merchant_id].map(Number)
    const found = readingsFor(db, call.viewer).filter(
      (each) => each.cate_id === cate && (!shop || each.merchant_id === shop),
    )
    return call.page(found).map((each) => courseCard(db, each, call.viewer))
  })
}
