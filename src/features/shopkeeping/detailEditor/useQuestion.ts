import { computed, reactive, shallowRef } from 'vue'

/** A popup that code can wait for: `ask` ends with what `answer` is given, or with nothing when it closes. */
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
