import { computed, reactive, shallowRef } from 'vue'

/**
 * A popup that code can await. `ask` resolves to the value passed to `answer`, or to undefined if
 * it is closed.
 */
export function useQuestion<Asked, Answer>() {
  const asked = shallowRef<Asked>()
  const tell = shallowRef<(answer?: Answer) => void>()

  function answer(given?: Answer) {
    tell.value?.(given)
    tell.value = undefined
  }

  function ask(question: Asked) {
    answer()
    asked.value = question
    return new Promise<Answer | undefined>((resolve) => {
      tell.value = resolve
    })
  }

  const show = computed({ get: () => !!tell.value, set: () => answer() })
  return reactive({ asked, show, ask, answer })
}
