import { fileURLToPath } from 'node:url'
import { type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite'

const entry = fileURLToPath(new URL('./serve.ts', import.meta.url))

/** The platform finds its areas with `import.meta.glob`, so it must be loaded through Vite. */
export const loadPlatform = () => runnerImport<typeof import('./serve')>(entry)

/** Serves the local platform beside the pages, unless the build names the real one. */
export function localPlatform(): Plugin {
  const serve = async (server: ViteDevServer | PreviewServer) => {
    const { config } = server
    // Tests make a platform of their own.
    if (config.env.VITE_API_HOST || config.mode === 'test') return
    const { module, dependencies } = await loadPlatform()
    // Editing the platform restarts the dev server, as editing its configuration does.
    config.configFileDependencies.push(entry, ...dependencies)
    const platform = module.servePlatform(server.httpServer)
    server.middlewares.use((request, response, next) => {
      if (platform.serves(request.url)) platform.answer(request, response)
      else next()
    })
  }
  return { name: 'local-platform', configureServer: serve, configurePreviewServer: serve }
}
