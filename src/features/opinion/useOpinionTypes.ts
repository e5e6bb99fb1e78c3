import { ref } from 'vue'
import { $http, passOver } from '@/utils'
import type { OpinionKind, OpinionType, Subject } from './kinds'

/** The types and quick texts for a subject: the built-in ones until the server has answered. */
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
  /** the server has answered, or failed to */
  const answered = ask().catch(passOver)

  return { types, quickTexts, answered }
}
