import { ref } from 'vue'

/** Rises whenever a profile was saved: whom the server recommends follows from it. */
export const profileSaves = ref(0)
