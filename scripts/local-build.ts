import { build } from 'vite'

/** The build for journeys and measurements. The one in `dist/` may be meant for the real server. */
export const LOCAL_BUILD = 'node_modules/.cache/local-build'

/** Tests and measurements use the local platform, whatever is set for the real server. */
export function withoutSettings() {
  const names = Object.keys(process.env).filter((name) => name.startsWith('VITE_'))
  for (const name of names) delete process.env[name]
  return { envDir: false } as const
}

export const buildLocally = () =>
  build({
    ...withoutSettings(),
    logLevel: 'warn',
    build: { outDir: LOCAL_BUILD, emptyOutDir: true },
  })
