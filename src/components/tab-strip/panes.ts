import type { InjectionKey } from 'vue'

/** Given inside swiped tabs, where what is fixed would move with the panes. */
export const IN_PANES: InjectionKey<boolean> = Symbol('in panes')
