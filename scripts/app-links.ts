/*
 * While the bundle is generated, this emits up to two JSON assets that tie the site to the app
 * whose id stands in the Capacitor configuration. Each depends on its own environment variable, so
 * a build with neither set publishes nothing.
 */
import type { Plugin } from 'vite'
import app from '../capacitor.config.ts'

/** Publishes the `.well-known` files that let a phone open the site's links in the app. */
export function appLinks(): Plugin {
  return {
    name: 'app-links',
    generateBundle() {
      const { VITE_ANDROID_CERT: certs, VITE_APPLE_TEAM: team } = this.environment.config.env
      const publish = (name: string, content: object) =>
        this.emitFile({
          type: 'asset',
          fileName: `.well-known/${name}`,
          source: JSON.stringify(content),
        })
      // Fingerprints are split at commas and not trimmed, so a space after a comma would end up in
      // the file.
      if (certs) {
        const target = {
          namespace: 'android_app',
          package_name: app.appId,
          sha256_cert_fingerprints: certs.split(','),
        }
        publish('assetlinks.json', [
          { relation: ['delegate_permission/common.handle_all_urls'], target },
        ])
      }
      if (team) {
        const components = [{ '/': '/pages/*' }, { '/': '/own/*' }]
        publish('apple-app-site-association', {
          applinks: { details: [{ appIDs: [`${team}.${app.appId}`], components }] },
        })
      }
    },
  }
}
