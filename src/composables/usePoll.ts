import { toValue, watch } from 'vue'
import { appShown, usePageShown } from '@/kit'
import { passOver } from '@/utils/http'

export interface PollOptions {
  /** milliseconds between an answer and the next question */
  every?: number | (() => number)
  /** whether there is still something to wait for */
  when?: () => boolean
}

const LONGEST_PAUSE = 60_000

/**
 * Asks again and again while the page is in view, one question at a time, and less often while it
 * fails. Ask through `$http.quiet`: nobody wants to read of each failure.
 */
export function usePoll(ask: () => Promise<unknown>, options: PollOptions = {}) {
  const { every = 5000, when = () => true } = options
  const isShown = usePageShown()
  let failures = 0
  function pause() {
    const usual = toValue(every)
    return Math.max(usual, Math.min(usual * 2 ** failures, LONGEST_PAUSE))
  }
  let running: Promise<void> | undefined

  async function askOnce() {
    try {
      await ask()
      failures = 0
    } catch (failure) {
      passOver(failure)
      failures++
    }
  }

  watch(
    () => isShown.value && appShown.value && when(),
    async (isDue, _, onCleanup) => {
      let timer: ReturnType<typeof setTimeout> | undefined
      let isOver = !isDue
      onCleanup(() => {
        isOver = true
        clearTimeout(timer)
      })
      await running
      while (!isOver) {
        await new Promise((due) => {
          timer = setTimeout(due, pause())
        })
        running = askOnce()
        await running
      }
    },
    { immediate: true },
  )
}
