/** The rights that the server grants the member on a workspace page. */
export interface Rights {
  auth?: readonly string[] | null
}

/** Whether a response's `options` grant this right. A missing list grants nothing. */
export const can = (options: Rights | null | undefined, code: string) =>
  Array.isArray(options?.auth) && options.auth.includes(code)
