import { ref } from 'vue'

/** Rises whenever a profile was saved: cards, matches and recommendations follow from it. */
export const profileSaves = ref(0)
