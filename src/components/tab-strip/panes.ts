import type { InjectionKey } from 'vue'

/** Provided inside swipeable tabs, where a fixed element would move with the panes. */
export const IN_PANES: InjectionKey<boolean> = Symbol('in panes')
