/**
 * Gives each tag kind its colour.
 */
export const COLORS = {
  default: '#6b6e76',
  primary: '#3d8bfd',
  success: '#2fa86f',
  warning: '#f0883a',
  error: '#e5484d',
  base: '#ffffff',
}

/**
 * A key added to `COLORS` becomes a kind by itself.
 */
export type TagKind = keyof typeof COLORS
