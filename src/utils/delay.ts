export const delay = (milliseconds: number) =>
  new Promise<undefined>((done) => setTimeout(done, milliseconds))

/**
 * Waits for something that belongs above a page's content, but only briefly. If it appeared later, it
 * would move the content under the user's finger.
 */
export const briefly = <T>(coming: Promise<T>) => Promise.race([coming, delay(800)])
