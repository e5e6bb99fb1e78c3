let release: ReturnType<typeof setTimeout> | undefined

/**
 * Something has gone from under the finger: what takes its place must not get the second tap of a
 * double tap. The page still scrolls meanwhile.
 */
export function holdTaps(milliseconds = 500) {
  const { classList } = document.documentElement
  classList.add('taps-held')
  clearTimeout(release)
  release = setTimeout(() => classList.remove('taps-held'), milliseconds)
}

/** Takes the focus from its field, which thereby tells what was last typed. */
export function hideKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
