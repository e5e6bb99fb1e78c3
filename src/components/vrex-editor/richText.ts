import Squire from 'squire-rte'
import { sanitize } from '../qv-parser/sanitize'

const VIDEO_TILE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9"><path fill="#303133" d="M0 0h16v9H0z"/><path fill="#fff" d="M6.5 2.5v4l3.5-2z"/></svg>',
)}`

/** Nothing loads or runs in a template. */
function inert(html: string) {
  const template = document.createElement('template')
  template.innerHTML = html
  return template
}

/** Only for sanitized HTML. */
const parse = (html: string) => document.importNode(inert(html).content, true)

function tileFor(element: Element) {
  const tile = element.ownerDocument.createElement('img')
  tile.src = element.getAttribute('poster') || VIDEO_TILE
  tile.width = 320
  element.replaceWith(tile)
  return tile
}

function renamed(element: HTMLElement, tag: string) {
  const copy = element.ownerDocument.createElement(tag)
  for (const { name, value } of element.attributes) copy.setAttribute(name, value)
  copy.append(...element.childNodes)
  element.replaceWith(copy)
  return copy
}

const FONT_SIZES = ['x-small', 'small', 'medium', 'large', 'x-large', 'xx-large', 'xxx-large']

/** The editing library drops most of a `<font>`, so it is edited under a tag that it leaves alone. */
function disguiseFonts(content: DocumentFragment) {
  for (const font of content.querySelectorAll<HTMLElement>('font')) {
    const standIn = renamed(font, 'data')
    const [color, face, size] = ['color', 'face', 'size'].map((name) => font.getAttribute(name))
    standIn.dataset.font = font.getAttribute('style') ?? ''
    standIn.style.color ||= color?.replace(/^(?=[\da-f]{6}$)/i, '#') ?? ''
    standIn.style.fontFamily ||= face ?? ''
    standIn.style.fontSize ||= FONT_SIZES[Number(size) - 1] ?? ''
  }
}

function restoreFonts(content: DocumentFragment) {
  for (const standIn of content.querySelectorAll<HTMLElement>('[data-font]')) {
    const font = renamed(standIn, 'font')
    if (font.dataset.font) font.setAttribute('style', font.dataset.font)
    else font.removeAttribute('style')
    delete font.dataset.font
  }
}

/** Makes any HTML safe to edit. A video cannot be edited: a tile stands for it and holds its HTML. */
function editable(html: string): DocumentFragment {
  const content = parse(sanitize(html, { keepClasses: true }))
  for (const video of content.querySelectorAll('video'))
    tileFor(video).dataset.video = video.outerHTML
  disguiseFonts(content)
  return content
}

/** Embedded content that a stored text may contain, but that must not run in the editor. */
const EMBEDDED = 'iframe, embed, object, video, audio, svg, math'
/** Tags that the editing library replaces with others that look the same. */
const REWRITTEN = ['strong', 'em', 'ins', 'strike', 'tt', 'font', 'span', 'br']
let lastKey = 0

/** The editor behind every formatted text. It keeps the boxes, tables and links of other editors. */
export class RichText extends Squire {
  /** The original HTML of embedded players, by the keys of their tiles. It never enters the page. */
  private embedded = new Map<string, string>()

  constructor(root: HTMLElement) {
    super(root, {
      blockTag: 'p',
      sanitizeToDOMFragment: editable,
    })
  }

  /** The HTML, or an empty string when it has no visible content. */
  override getHTML(): string {
    const root = this.getRoot()
    if (!root.textContent?.trim() && !root.querySelector('img, hr, table')) return ''
    const holder = inert(super.getHTML())
    restoreFonts(holder.content)
    for (const tile of holder.content.querySelectorAll<HTMLElement>('[data-video], [data-kept]')) {
      const { kept = '', video = '' } = tile.dataset
      const html = this.embedded.get(kept) ?? sanitize(video, { keepClasses: true })
      tile.replaceWith(inert(html).content)
    }
    return holder.innerHTML
  }

  /**
   * Shows a stored text. Unlike pasted ones, its embedded players come back unchanged from `getHTML`.
   * Returns whether it holds anything else that an edit would lose, such as a style sheet.
   */
  load(html: string): boolean {
    const source = inert(html)
    this.embedded.clear()
    for (const element of source.content.querySelectorAll(EMBEDDED)) {
      const key = String(++lastKey)
      this.embedded.set(key, element.outerHTML)
      tileFor(element).dataset.kept = key
    }
    this.setHTML(source.innerHTML)
    const shown = [...this.getRoot().querySelectorAll('*')].map(({ localName }) => localName)
    const kept = new Set([...shown, ...REWRITTEN])
    return [...source.content.querySelectorAll('*')].some(({ localName }) => !kept.has(localName))
  }

  override setHTML(html: string): this {
    super.setHTML(html)
    // Until the user has placed the cursor, new content is inserted at the end.
    this.moveCursorToEnd()
    return this
  }

  /** Inserts a block after the one with the cursor. `insertHTML` would merge the two. */
  insertBlock(html: string) {
    const root = this.getRoot()
    const { endContainer } = this.getSelection()
    const before = [...root.children].find((box) => box.contains(endContainer))
    const block = editable(html)
    const line = this.createDefaultBlock()
    this.saveUndoState()
    if (before) before.after(block, line)
    else root.append(block, line)
    const cursor = new Range()
    cursor.setStart(line, 0)
    this.setSelection(cursor)
  }

  replace(element: Element, html: string) {
    this.saveUndoState()
    element.replaceWith(editable(html))
  }

  /** Empties the text in a step that can be undone. */
  clear() {
    this.saveUndoState()
    this.getRoot().innerHTML = this.createDefaultBlock().outerHTML
    this.moveCursorToEnd()
  }

  /** The URL of a link, an image or a video's tile. */
  static addressOf(element: HTMLElement): string {
    const { video } = element.dataset
    const holder = video ? parse(sanitize(video)).firstElementChild : element
    return holder?.getAttribute('href') ?? holder?.getAttribute('src') ?? ''
  }
}
