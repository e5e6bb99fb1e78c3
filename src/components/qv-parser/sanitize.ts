import DOMPurify from 'dompurify'

DOMPurify.addHook('afterSanitizeAttributes', (node) => {
  if (node.tagName === 'IMG') node.setAttribute('loading', 'lazy')
  // The viewer asks before it follows an `a`. An image map's `area` would navigate without asking.
  if (node.tagName !== 'A') node.removeAttribute('href')
})

/**
 * What is left of foreign HTML: texts, pictures and tables, but nothing that runs, asks or restyles.
 * An editor keeps the classes, since it hands the text back to whoever wrote them.
 */
export function sanitize(html: string, { keepClasses = false } = {}): string {
  return DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button'],
    FORBID_ATTR: keepClasses ? ['id', 'name'] : ['id', 'name', 'class'],
  })
}
