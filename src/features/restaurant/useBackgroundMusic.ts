/*
 * Derives the song's address from the restaurant's record and keeps at most one audio element for
 * it. Loading, returning to the page, scrolling and clicking all end in `resume`, which checks
 * visibility and the guest's choice. `audioPlay` follows the element's own events, so it shows
 * what really plays.
 */
import { computed, onUnmounted, ref, watch } from 'vue'
import type { OneRecord } from '@/composables'
import { appShown, onScroll, usePageShown } from '@/kit'
import { $mConfig } from '@/utils'
import type { MiniSite } from './types'

/**
 * Plays the restaurant's music in a loop while its page is visible, unless the guest has stopped
 * it.
 */
export function useBackgroundMusic({ record, error }: OneRecord<MiniSite>) {
  const pageShown = usePageShown()
  const isShown = computed(() => pageShown.value && appShown.value)
  const audioPlay = ref(false)
  let player: HTMLAudioElement | undefined
  let isStopped = false

  function resume() {
    // A browser may refuse to play sound before the user has touched the page.
    if (isShown.value && !isStopped) player?.play().catch(() => undefined)
  }

  function release() {
    // Its late events no longer count once `player` changes, so `audioPlay` is reset by hand.
    player?.pause()
    player?.removeAttribute('src')
    player = undefined
    audioPlay.value = false
  }

  function load(url?: string) {
    release()
    if (!url) return
    const audio = new Audio(url)
    audio.loop = true
    for (const event of ['play', 'pause', 'error'])
      audio.addEventListener(event, () => {
        // Media events arrive later, so a replaced element could otherwise report its pause as the
        // new one's.
        if (audio === player) audioPlay.value = event === 'play'
      })
    player = audio
    resume()
  }

  watch(
    () => (record.value ? record.value.music?.url : error.value ? $mConfig.siteMusic : ''),
    load,
  )
  watch(isShown, (shown) => (shown ? resume() : player?.pause()))
  const startIfRefused = () => void (audioPlay.value || resume())
  onScroll(startIfRefused)
  // Capturing on the window catches clicks whose propagation a component stops.
  addEventListener('click', startIfRefused, true)
  onUnmounted(() => {
    removeEventListener('click', startIfRefused, true)
    release()
  })

  return {
    audioPlay,
    musicToggle() {
      // If the browser refused to play, `audioPlay` is false, so the first press starts the music.
      isStopped = audioPlay.value
      if (isStopped) player?.pause()
      else resume()
    },
  }
}

export type BackgroundMusic = ReturnType<typeof useBackgroundMusic>
