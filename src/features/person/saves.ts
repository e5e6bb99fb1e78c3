import { ref } from 'vue'

/**
 * Increases whenever a profile was saved. Watch it to reload cards, matches and recommendations.
 */
export const profileSaves = ref(0)
