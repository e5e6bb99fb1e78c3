let release: ReturnType<typeof setTimeout> | undefined

/**
 * Ignores taps for a moment; scrolling still works. Call it when something disappears under the
 * finger, so that the second tap of a double tap does not hit whatever takes its place.
 */
export function holdTaps(milliseconds = 500) {
  const { classList } = document.documentElement
  classList.add('taps-held')
  clearTimeout(release)
  release = setTimeout(() => classList.remove('taps-held'), milliseconds)
}

/** Blurs the focused field. This also makes the field commit what was typed. */
export function hideKeyboard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
