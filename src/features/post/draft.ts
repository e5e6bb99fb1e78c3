import { withQuery } from '@/kit'
import { type Id, int, type Num } from '@/utils'
import { DATING_POST, postText } from './post'

/** A post in the editor. A stored post has more fields, which are sent back unchanged. */
export interface Draft {
  covers: string[]
  /** 1 public, 0 private, '' if the server did not send it */
  type: Num
  video: string
  video_pic?: string
  mode: 2
  title: string
  description?: string
  product_id?: Id
  super_type?: number
  visible_tags?: string[]
}

export interface EditorKind {
  /** the field that the text is stored in */
  text: 'title' | 'description'
  /** additional fields of a new post */
  fields: Partial<Draft>
  /** the label for a private post */
  privateName: string
  picturesTip: string
  /** the note below the submit button */
  note: string
  /** the route of a list that contains this post once it is stored */
  listOf: (draft: Draft) => string
  /** the owner of a shop posts in the shop's name, and can link one of its products */
  forShop?: boolean
  /** the site's settings can disable videos and products */
  switched?: boolean
  /**
   * the first dating editor, which only adds posts, needs no text, and shows no message after
   * saving
   */
  older?: boolean
}

export const DISCOVER: EditorKind = {
  text: 'description',
  fields: { title: '-', description: '', product_id: '' },
  privateName: '私密',
  picturesTip: '点击预览图片(总大小10M以下)',
  note: '发布后发现列表里查看！',
  listOf: () => '/pages/discover/person/mine',
  forShop: true,
  switched: true,
}
export const PLAIN_DISCOVER: EditorKind = {
  ...DISCOVER,
  text: 'title',
  fields: { product_id: '' },
  switched: false,
}
export const DATING: EditorKind = {
  text: 'description',
  fields: { title: '-', description: '', super_type: DATING_POST, visible_tags: [] },
  privateName: '设为隐私',
  picturesTip: '图片',
  note: '发布后动态列表或婚恋个人中心->我的发布查看！',
  // our choice: an empty `tag` lists all of the member's posts of this type.
  listOf: ({ super_type: postType, visible_tags }) =>
    withQuery('/pages/dating/discover/mine', { postType, tag: visible_tags?.[0] ?? '' }),
}
export const OLDER_DATING: EditorKind = {
  ...DATING,
  text: 'title',
  fields: {},
  privateName: '隐私发布',
  picturesTip: DISCOVER.picturesTip,
  older: true,
}

/**
 * The fields in which `text` is sent for the post `stored`. An existing post may have its text in
 * the other field. It is moved only if it was edited, so that no old copy remains.
 */
export function textFields(stored: Partial<Draft>, field: EditorKind['text'], text = '') {
  const before = postText(stored, field)
  if (text === before) return { [field]: stored[field] }
  const hasMoved = !!before && before !== stored[field]
  return { ...(hasMoved && { title: '-', description: '' }), [field]: text }
}

/** A stored post that came without its visibility is also sent without it. */
export const sentVisibility = (type?: Num | null) => ((type ?? '') === '' ? undefined : int(type))

export const isEmpty = (draft: Draft, { text, older }: EditorKind) =>
  !draft[text] && !(older && (draft.covers.length || draft.video))
