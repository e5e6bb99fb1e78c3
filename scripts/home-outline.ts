import { build, type Plugin, type Rolldown } from 'vite'

/**
 * Adds the script src/outline.ts to index.html. It has a build of its own, because a second entry
 * would split the app's first script. The dev server leaves it out: its styles come too late.
 */
export function homeOutline(): Plugin {
  let src = ''
  return {
    name: 'home-outline',
    // The chat page, which names its input, has no outline.
    apply: (config, { command }) => command === 'build' && !config.build?.rolldownOptions?.input,
    async generateBundle() {
      const { target } = this.environment.config.build
      const { output } = (await build({
        configFile: false,
        logLevel: 'warn',
        build: { target, write: false, rolldownOptions: { input: 'src/outline.ts' } },
      })) as Rolldown.RolldownOutput
      const file = this.emitFile({ type: 'asset', name: 'outline.js', source: output[0].code })
      src = `/${this.getFileName(file)}`
    },
    // It runs before the app's script, so that it notices if that one fails.
    transformIndexHtml: () => [
      { tag: 'script', attrs: { type: 'module', src }, injectTo: 'head-prepend' },
    ],
  }
}
