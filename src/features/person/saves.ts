import { ref } from 'vue'

/**
 * Increases whenever a profile was saved or a single was placed with a store. Watch it to reload
 * cards, matches and recommendations.
 */
export const profileSaves = ref(0)
