declare module 'virtual:menu-icons' {
  /** The SVG content for each class name, drawn in a 24 x 24 view box. */
  const icons: ReadonlyMap<string, string>
  export default icons
}

declare module 'virtual:inline-icons' {
  /** SVG bodies on a 24 x 24 field, by their names in the icon set */
  const icons: Record<string, string>
  export default icons
}
