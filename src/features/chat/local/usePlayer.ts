import { onUnmounted, ref } from 'vue'
import { onHide } from '@/kit'

/** Plays one voice clip at a time, and none behind another page. */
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
    // `play` also rejects when the next clip interrupts this one, which is no failure.
    audio.play().catch((error) => error.name === 'AbortError' || stop())
  }
  return { playMsgid, playVoice }
}
