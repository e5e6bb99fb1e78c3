import DOMPurify from 'dompurify'

DOMPurify.addHook('afterSanitizeAttributes', (node) => {
  if (node.tagName === 'IMG') node.setAttribute('loading', 'lazy')
  // The viewer asks before it follows an `a`. An image map's `area` would navigate without asking.
  if (node.tagName !== 'A') node.removeAttribute('href')
})

/**
 * Keeps the text, images and tables of untrusted HTML, and removes scripts, forms and style sheets.
 * Editors pass `keepClasses`, because they save the HTML back for its author.
 */
export function sanitize(html: string, { keepClasses = false } = {}): string {
  return DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button'],
    FORBID_ATTR: keepClasses ? ['id', 'name'] : ['id', 'name', 'class'],
  })
}
