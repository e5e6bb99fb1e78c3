import Squire from 'squire-rte'
import { sanitize } from '../qv-parser/sanitize'

const VIDEO_TILE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9"><path fill="#303133" d="M0 0h16v9H0z"/><path fill="#fff" d="M6.5 2.5v4l3.5-2z"/></svg>',
)}`

function parse(html: string): DocumentFragment {
  const template = document.createElement('template')
  template.innerHTML = html
  return document.importNode(template.content, true)
}

/** A video cannot be edited: a tile stands for it and keeps its HTML. */
function withTiles(html: string): DocumentFragment {
  const content = parse(html)
  for (const video of content.querySelectorAll('video')) {
    const tile = document.createElement('img')
    tile.src = video.poster || VIDEO_TILE
    tile.width = 320
    tile.dataset.video = video.outerHTML
    video.replaceWith(tile)
  }
  return content
}

function withVideos(html: string): string {
  const holder = document.createElement('template')
  holder.innerHTML = html
  for (const tile of holder.content.querySelectorAll<HTMLElement>('[data-video]'))
    tile.replaceWith(parse(sanitize(tile.dataset.video ?? '', { keepClasses: true })))
  return holder.innerHTML
}

const editable = (html: string) => withTiles(sanitize(html, { keepClasses: true }))

/**
 * The editor behind every formatted text. It takes any HTML and hands it back as it was where the
 * user changed nothing: styled boxes, tables, links and videos of other editors included.
 */
export class RichText extends Squire {
  constructor(root: HTMLElement) {
    super(root, {
      blockTag: 'p',
      sanitizeToDOMFragment: editable,
    })
  }

  /** The text; none when nothing can be seen in it. */
  override getHTML(): string {
    const root = this.getRoot()
    if (!root.textContent?.trim() && !root.querySelector('img, hr, table')) return ''
    return withVideos(super.getHTML())
  }

  override setHTML(html: string): this {
    super.setHTML(html)
    // What is inserted before the user has chosen a place follows the text.
    this.moveCursorToEnd()
    return this
  }

  /** Puts a box after the one with the cursor; `insertHTML` would melt the two into one. */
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

  /** Where a link, a picture or the tile of a video leads. */
  static addressOf(element: HTMLElement): string {
    const { video } = element.dataset
    const holder = video ? parse(sanitize(video)).firstElementChild : element
    return holder?.getAttribute('href') ?? holder?.getAttribute('src') ?? ''
  }
}
