/** What the drawer below the input bar contains, or '' while it is closed. */
export type Panel = '' | 'emoji' | 'more'

export interface Tool {
  icon: string
  text: string
  use(): unknown
}

/** The tools that every chat offers. */
export const pictureTools = (getImage: (source: 'album' | 'camera') => unknown): Tool[] => [
  { icon: 'i-tabler-photo', text: '相册', use: () => getImage('album') },
  { icon: 'i-tabler-camera', text: '拍照', use: () => getImage('camera') },
]

/** How many pictures can be picked at once. */
export const PICK = 9
