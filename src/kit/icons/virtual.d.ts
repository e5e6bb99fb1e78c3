declare module 'virtual:menu-icons' {
  /** SVG bodies on a 24 x 24 field, by class name */
  const icons: ReadonlyMap<string, string>
  export default icons
}

declare module 'virtual:inline-icons' {
  /** SVG bodies on a 24 x 24 field, by their names in the icon set */
  const icons: Record<string, string>
  export default icons
}
