export const delay = (milliseconds: number) =>
  new Promise<undefined>((done) => setTimeout(done, milliseconds))
