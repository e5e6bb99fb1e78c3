/**
 * Builds the pieces of HTML that the detail editor can insert, as strings. Most carry inline
 * styles, so they need no stylesheet where the text is shown. Fixed pieces are constants, while
 * functions build those that depend on a level, language, size or address.
 */
const GREY = 'color:#595959'
const LINE = '1px solid #dfe2e5'

/** The text templates: a boxed title, a card and a boxed paragraph. */
export const templates = [
  `<section style="text-align:center"><span style="display:inline-block;border:1px solid #757576;border-radius:4px;padding:5px 20px;font-size:18px;${GREY}">标题</span></section>`,
  `<div style="width:100%;box-sizing:border-box;border-radius:5px;background-color:#f6f6f6;padding:10px;margin:10px 0"><div>卡片</div><div style="font-size:12px;${GREY}">正文</div></div>`,
  '<div style="border:1px solid #757576;box-shadow:3px 3px 0 #cfcfce;padding:10px;margin:10px 0">段落</div>',
]

/**
 * Spreading splits by code point, which keeps each emoji whole, while `split('')` would cut it
 * into halves.
 */
export const emojis = [...'😄😷😂😝😳😱😔😒😉😎😭😍😘🤔😕🙃🤑😲🙄😤😴🤓😡😑😮🤒🤮']

export const DIVIDER = '<hr style="margin:10px 0">'
export const QUOTE = `<blockquote style="margin:10px 0;padding:0 14px;border-left:4px solid #dfe2e5;${GREY}">引用</blockquote>`

export const HEADINGS = { 大标题: 1, 中标题: 3, 小标题: 5 }
export const heading = (level: number) => `<h${level}>标题</h${level}>`

export const LANGUAGES = ['css', 'javascript', 'json']
export const code = (language: string) =>
  `<pre><code class="language-${language}">${language} code</code></pre>`

export function table(rows: number, cols: number) {
  // The line break gives an empty cell the height of a line.
  const cell = `<td style="min-width:60px;border:${LINE}"><br></td>`
  return `<table style="border-collapse:collapse">${`<tr>${cell.repeat(cols)}</tr>`.repeat(rows)}</table>`
}

/**
 * The first two are also tag names for `createElement`. A link needs its own branch, because its
 * tag is `a`.
 */
export type Medium = 'img' | 'video' | 'link'

/** Creates an element instead of joining HTML, so that a URL cannot inject markup. */
export function medium(kind: Medium, address: string, words = '') {
  const element =
    kind === 'link'
      ? Object.assign(document.createElement('a'), { href: address, textContent: words || address })
      : Object.assign(document.createElement(kind), { src: address })
  // Without this attribute the browser shows no play button.
  if (kind === 'video') element.setAttribute('controls', '')
  return element.outerHTML
}
