import { ref } from 'vue'
import { $http, passOver } from '@/utils'
import type { OpinionKind, OpinionType, Subject } from './kinds'

/**
 * The types and quick texts for a subject. The built-in ones are used until the response arrives.
 */
export function useOpinionTypes(kind: OpinionKind, { mode, mode_id }: Subject) {
  const types = ref(kind.types)
  const quickTexts = ref(kind.quickTexts)

  async function ask() {
    if (!kind.typeUrl) return
    type Answer = { type?: OpinionType[]; text?: string[] }
    const { data } = await $http.quiet.get<Answer | null>(kind.typeUrl, { mode, id: mode_id })
    if (data?.type?.length) types.value = data.type
    quickTexts.value = data?.text ?? quickTexts.value
  }
  /** resolves after the response, even if the request failed */
  const answered = ask().catch(passOver)

  return { types, quickTexts, answered }
}
