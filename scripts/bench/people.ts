/*
 * Swaps the persons for 200 copies with ids, nicknames and portraits of their own, then swipes
 * through them with raw touch events. Meanwhile a frame loop inside the page records the gaps
 * between frames and the highest number of cards in the deck, and the heap is read before and
 * after. Each swipe is checked by the nickname it brings up, so a swipe that fails to turn the
 * card ends the run.
 */
import { type Bench, print, printFrames, view } from '../measure'

const DECK = view('bedate/index', '[role=feed]')
const PEOPLE = 200

/** Swiping through 200 recommended singles, with a finger. */
export default async ({ db, onBothPhones }: Bench) => {
  const [sample] = db.persons
  // Nicknames count down: the first entry is 第200位 and the last is 第1位. The loop below relies on
  // the deck showing the last entry first.
  db.persons = Array.from({ length: PEOPLE }, (_, at) => ({
    ...sample,
    id: sample.id + at,
    member_id: 1000 + at,
    nickname: `第${PEOPLE - at}位`,
    portrait: sample.portrait.replace('.svg', `-${at}.svg`),
  }))

  const phones = await onBothPhones({ as: '13800000001' }, async ({ page, devtools }) => {
    await page.goto('/pages/bedate/index?index=1')
    await page.waitForSelector(`${DECK} article`)
    const heap = async () => {
      await devtools.send('HeapProfiler.collectGarbage')
      return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1024
    }
    const before = await heap()

    // The handle keeps `seen` alive in the page, where the loop goes on writing to it. Its
    // contents are copied out by `jsonValue` after the last swipe.
    const watched = await page.evaluateHandle((deck) => {
      const seen = { frames: [] as number[], cards: 0 }
      let last = 0
      const frame = (now: number) => {
        // The first frame has no earlier one to measure from.
        if (last) seen.frames.push(now - last)
        last = now
        seen.cards = Math.max(seen.cards, document.querySelectorAll(`${deck} article`).length)
        requestAnimationFrame(frame)
      }
      requestAnimationFrame(frame)
      return seen
    }, DECK)

    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
      devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 150, y }] : [] })
    // Card 1 is on top from the start, so 199 swipes reach card 200.
    for (let next = 2; next <= PEOPLE; next++) {
      await touch('touchStart', 500)
      for (const y of [460, 400, 330, 250]) await touch('touchMove', y)
      await touch('touchEnd')
      // A handle on the card, as waiting for its selector gives, would keep it in memory.
      const shown = await page.evaluate(async (selector) => {
        const deck = document.querySelector(selector)
        // One frame is let pass before the card's animations are listed. `allSettled` is needed
        // because a cancelled animation rejects its `finished` promise.
        await new Promise(requestAnimationFrame)
        const sliding = deck?.firstElementChild?.getAnimations() ?? []
        await Promise.allSettled(sliding.map(({ finished }) => finished))
        return deck?.querySelector('[aria-current=true] h2')?.textContent
      }, DECK)
      // The characters around the number keep card 2 from being taken for card 12.
      if (!shown?.includes(`第${next}位`)) throw new Error(`Card ${next} shows "${shown}"`)
    }
    return { ...(await watched.jsonValue()), grown: (await heap()) - before }
  })

  printFrames(
    'Swiping through 200 people',
    phones.map(({ frames }) => frames),
  )
  print(
    'Swiping through 200 people: most cards drawn',
    'cards',
    phones.map(({ cards }) => cards),
  )
  print(
    'Swiping through 200 people: memory taken',
    'kB',
    phones.map(({ grown }) => grown),
  )
}
