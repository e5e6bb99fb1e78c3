declare module 'virtual:menu-icons' {
  /** The SVG content for each class name, drawn in a 24 x 24 view box. */
  const icons: ReadonlyMap<string, string>
  export default icons
}

declare module 'virtual:inline-icons' {
  /** The SVG content for each icon name, drawn in a 24 x 24 view box. */
  const icons: Record<string, string>
  export default icons
}
