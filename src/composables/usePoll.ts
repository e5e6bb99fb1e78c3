import { toValue, watch } from 'vue'
import { appShown, usePageShown } from '@/kit'
import { passOver } from '@/utils/http'

export interface PollOptions {
  /** Milliseconds between a response and the next request. */
  every?: number | (() => number)
  /** Polling pauses while this returns false. */
  when?: () => boolean
}

const LONGEST_PAUSE = 60_000

/**
 * Polls while the page is shown and the app is in the foreground. Requests never overlap, and the
 * interval grows after failures. Use `$http.quiet`, or every failure will show a toast.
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
