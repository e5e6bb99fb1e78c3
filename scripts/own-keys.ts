import type { CompilerOptions } from 'vue/compiler-sfc'

type Transform = NonNullable<CompilerOptions['nodeTransforms']>[number]

/** The compiler's number for an expression that is put together from parts. */
const COMPOUND = 8

/**
 * Makes every `:key` outside a `v-for` unique, by adding the element's place in its template. Vue
 * itself gives the branches of `v-if` the keys 0, 1, 2 ..., and an element whose `:key` is the same
 * number as a neighbour's would leave a dead copy of that neighbour on the page.
 */
export const ownKeys: Transform = (node, { parent }) => {
  const isListed = !!parent && 'valueAlias' in parent
  if (!('tag' in node) || isListed) return
  const place = node.loc.start.offset
  for (const prop of node.props)
    if ('exp' in prop && prop.exp && prop.rawName === ':key')
      prop.exp = { type: COMPOUND, loc: prop.loc, children: [`\`${place} \${`, prop.exp, '}`'] }
}
