import type { ImEntry } from '@/utils/store'

/** The speaker's picture. `avatar` is a style text from outside: only its address is used. */
export const faceOf = ({ avatar, member }: ImEntry) =>
  avatar ? /url\(\s*["']?([^"')]+)/.exec(avatar)?.[1] : member?.head_portrait

/** A picture that was sent, as against an emoji, which is named. */
export const isPicture = ({ content }: ImEntry) => /^<img src="[^"]*">$/.test(content)
