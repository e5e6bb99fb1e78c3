const paragraph = (line: string) =>
  Object.assign(document.createElement('p'), { textContent: line }).outerHTML

/** What a file holds, as HTML that is yet to be sanitised; empty when it is no text in UTF-8. */
export async function htmlOf(file: File): Promise<string> {
  if (!/\.(txt|html)$/i.test(file.name)) return ''
  let text: string
  try {
    text = new TextDecoder('utf-8', { fatal: true }).decode(await file.arrayBuffer()).trim()
  } catch {
    return ''
  }
  // A saved detail text is often kept in a plain file; a text without tags would lose its lines.
  const isHtml = /<\/\w+>|<(br|hr|img)\b/i.test(text)
  return isHtml || !text ? text : text.split(/\r?\n/).map(paragraph).join('')
}
