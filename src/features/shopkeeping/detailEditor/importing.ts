const paragraph = (line: string) =>
  Object.assign(document.createElement('p'), { textContent: line }).outerHTML

/**
 * Reads a file as HTML, which must still be sanitised. It is empty if the file is not UTF-8 text.
 */
export async function htmlOf(file: File): Promise<string> {
  if (!/\.(txt|html)$/i.test(file.name)) return ''
  let text: string
  try {
    text = new TextDecoder('utf-8', { fatal: true }).decode(await file.arrayBuffer()).trim()
  } catch {
    return ''
  }
  // A plain text file may contain saved HTML. Real plain text needs tags, or it would lose its line
  // breaks.
  const isHtml = /<\/\w+>|<(br|hr|img)\b/i.test(text)
  return isHtml || !text ? text : text.split(/\r?\n/).map(paragraph).join('')
}
