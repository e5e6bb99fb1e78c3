import { onUnmounted, ref } from 'vue'
import { onHide } from '@/kit'

/** Plays voice clips, one at a time. It stops when the page is hidden. */
export function usePlayer() {
  const audio = new Audio()
  const playMsgid = ref<number>()

  function stop() {
    audio.pause()
    playMsgid.value = undefined
  }
  audio.onended = stop
  onHide(stop)
  onUnmounted(stop)

  function playVoice(id: number, url: string) {
    playMsgid.value = id
    audio.src = url
    // `play` also rejects when another clip interrupts this one. That is not an error.
    audio.play().catch((error) => error.name === 'AbortError' || stop())
  }
  return { playMsgid, playVoice }
}
