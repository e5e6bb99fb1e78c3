/** What the answer of a workspace page says its member may do there. */
export interface Rights {
  auth?: readonly string[] | null
}

/** Whether an answer's `options` hold this right. The server alone knows: no list, no right. */
export const can = (options: Rights | null | undefined, code: string) =>
  Array.isArray(options?.auth) && options.auth.includes(code)
