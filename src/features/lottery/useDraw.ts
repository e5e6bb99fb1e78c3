import { onUnmounted, ref, shallowRef, watch } from 'vue'
import { bigWheelRecordDraw } from '@/api/marketing'
import { useBusy, useResendGuard } from '@/composables'
import { onNewDay } from '@/composables/today'
import { requireMember } from '@/features/signIn/requireMember'
import { $http, asRecord, int } from '@/utils'
import { serverTime } from '@/utils/clock'
import { arrangeCells, CELLS, orderTarget, refusalOf, resultText, walk, winnerOf } from './rules'
import type { DrawAnswer, OrderTarget, Prize } from './types'
import type { Lottery } from './useLottery'

/** How long the wheel turns, in milliseconds. */
export const SPIN_TIME = 4000

/**
 * Draws a prize. The server decides the result, and then the highlight or the wheel moves to it.
 */
export function useDraw({ asked, view, activity, wins }: Lottery) {
  const cells = shallowRef<Prize[]>([])
  watch(view.record, (record) => {
    if (!cells.value.length && record?.activity) cells.value = arrangeCells(record.award ?? [])
  })

  // Each day has draws of its own.
  onNewDay(view.reload)

  /** the index of the highlighted cell, or of the one at the wheel's pointer */
  const sel = ref<number>()
  /** how many times the wheel has been turned */
  const spins = ref(0)
  const result = shallowRef<{ message: string; target?: OrderTarget }>()
  const showResult = ref(false)

  // After the page has closed, `wait` never resolves, so no result pops up on another page.
  let timer: ReturnType<typeof setTimeout>
  let isLeft = false
  onUnmounted(() => {
    isLeft = true
    clearTimeout(timer)
  })
  const wait = (time: number) =>
    new Promise((done) => {
      if (!isLeft) timer = setTimeout(done, time)
    })

  async function goTo(winner: number) {
    if (int(activity.value?.type) === 2) {
      sel.value = winner
      spins.value++
      return wait(SPIN_TIME)
    }
    for (const [cell, delay] of walk(sel.value ?? CELLS - 1, winner)) {
      await wait(delay)
      sel.value = cell
    }
    // Pause, so that the user sees where the light has stopped.
    await wait(360)
  }

  function announce(message: string, target?: OrderTarget) {
    result.value = { message, target }
    showResult.value = true
  }

  // A draw costs points and counts towards the daily limit.
  const guard = useResendGuard({ draftKey: `draw ${JSON.stringify(asked)}`, showsStored: true })
  const request = () => $http.act(bigWheelRecordDraw, asked)

  async function draw() {
    const record = view.record.value
    const refusal = record && refusalOf(record, serverTime())
    if (refusal) return announce(refusal)

    try {
      const drawn = asRecord<DrawAnswer>((await guard(request)).data)
      const found = winnerOf(cells.value, drawn, record?.award)
      cells.value = found.cells
      await goTo(found.winner)
      announce(resultText(drawn), orderTarget(drawn.type, drawn.target_id))
    } finally {
      // Reload only after the animation, because the points and the list of winners would reveal
      // the result. Reload after a lost response as well, because the draw has been made.
      await Promise.all([view.reload(), wins.reload()])
    }
  }

  const { run } = useBusy()
  return { cells, sel, spins, result, showResult, begin: () => requireMember(() => run(draw)) }
}
