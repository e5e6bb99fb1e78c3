/*
 * Adds 500 posts to the sample data, loads them into the discover tab on both phones, and only
 * then measures the frames of scrolling through them.
 */
import { blankPost } from '../../platform/areas/posts/samples'
import { art } from '../../platform/art'
import { add } from '../../platform/core'
import { type Bench, fillList, printFrames, scrollFrames, view } from '../measure'

const SCROLLER = view('discover/index', '.page-scroller')
const POSTS = 500

/** Scrolls the discover tab from its top once it holds 500 posts of one to nine pictures. */
export default async ({ db, onBothPhones }: Bench) => {
  for (let at = 0; at < POSTS; at++) {
    // The first post has 1 picture, the ninth has 9 and the tenth has 1 again. Seeds wrap at 40:
    // for `at` 39, the 4 pictures use 39, 0, 1 and 2.
    const covers = Array.from({ length: 1 + (at % 9) }, (_, place) =>
      art('flowers', (at + place) % 40),
    )
    add(db.articles, { ...blankPost(), member_id: 1, description: `第${at + 1}场婚礼`, covers })
  }
  const frames = await onBothPhones({}, async ({ page }) => {
    await page.goto('/pages/discover/index')
    await fillList(page, SCROLLER, '.post-card', POSTS)
    return scrollFrames(page, SCROLLER)
  })
  printFrames('Scrolling 500 posts', frames)
}
