import type { Plugin } from 'vite'

/**
 * Loads the first screen's files as plain scripts. The browsers of iPhones remember that a preload
 * has failed, and do not request that file again until they are ended. Even a reload of the page
 * would then show nothing.
 */
export function plainStart(): Plugin {
  let entry = ''
  let imports: string[] = []
  return {
    name: 'plain-start',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      build: {
        modulePreload: {
          resolveDependencies: (_, files) =>
            files.filter((file) => file !== entry && !imports.includes(file)),
        },
      },
    }),
    generateBundle(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk' && file.isEntry) {
          entry = file.fileName
          imports = file.imports
        }
    },
    transformIndexHtml: () =>
      imports.map((file) => ({
        tag: 'script',
        attrs: { type: 'module', crossorigin: true, src: `/${file}` },
        injectTo: 'head',
      })),
  }
}
