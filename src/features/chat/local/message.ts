export interface Sender {
  uid: number
  username: string
  face: string
}

export interface Picture {
  url: string
  /** the displayed size in pixels */
  w: number
  h: number
}

export interface Clip {
  url: string
  /** such as "01:15" */
  length: string
}

export interface Envelope {
  blessing: string
  rid: number
  isReceived: boolean
}

/** The types of messages that a person can send. */
export type Said =
  | { type: 'text'; content: { text: string } }
  | { type: 'voice'; content: Clip }
  | { type: 'img'; content: Picture }
  | { type: 'redEnvelope'; content: Envelope }

export interface Notice {
  type: 'text' | 'redEnvelope'
  content: { text: string }
}

export type UserMsg = Said & { id: number; time: string; userinfo: Sender }
export type Message =
  { type: 'system'; msg: Notice & { id: number } } | { type: 'user'; msg: UserMsg }

/** Scales a picture down to fit a square. A smaller picture keeps its size. */
export function setPicSize({ url, w, h }: Picture, box: number): Picture {
  const longest = Math.max(w, h, box)
  return { url, w: (w * box) / longest, h: (h * box) / longest }
}

export const clipLength = (seconds: number) =>
  [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':')
