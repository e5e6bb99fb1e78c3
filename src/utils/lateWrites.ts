import { ref } from 'vue'

/**
 * Counts the writes that the pages in view may not show yet: their own page had been left when they
 * succeeded, or their response was lost. Lists and records then reload (`onLateWrite`).
 */
export const lateWrites = ref(0)

/** The pages of the running actions. An action may send its write only after its page was left. */
export const acting = new Set<{ isShown: () => boolean }>()
