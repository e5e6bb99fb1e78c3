/** What the drawer under the input bar shows; '' while it is closed. */
export type Panel = '' | 'emoji' | 'more'

export interface Tool {
  icon: string
  text: string
  use(): unknown
}

/** The tools that every conversation has. */
export const pictureTools = (getImage: (source: 'album' | 'camera') => unknown): Tool[] => [
  { icon: 'i-tabler-photo', text: '相册', use: () => getImage('album') },
  { icon: 'i-tabler-camera', text: '拍照', use: () => getImage('camera') },
]

/** How many pictures the chooser offers at once: it needs a number. */
export const PICK = 9
