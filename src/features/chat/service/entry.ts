import type { ImEntry } from '@/utils/store'

/** The sender's picture. `avatar` is a CSS text from the server, of which only the URL is used. */
export const faceOf = ({ avatar, member }: ImEntry) =>
  avatar ? /url\(\s*["']?([^"')]+)/.exec(avatar)?.[1] : member?.head_portrait

/** Whether the message is a sent picture. An emoji is an image too, but has a name. */
export const isPicture = ({ content }: ImEntry) => /^<img src="[^"]*">$/.test(content)
