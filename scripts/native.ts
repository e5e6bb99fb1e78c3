// Builds the web app, copies it into the Android and iOS projects, and sets their app-link host.
import { execSync } from 'node:child_process'
import { existsSync, writeFileSync } from 'node:fs'
import shell from '@capacitor/android/package.json' with { type: 'json' }
import { build, loadEnv } from 'vite'

const env = loadEnv('production', '.')
// An installed app has no local platform, so it needs the real server's addresses.
const missing = ['VITE_API_HOST', 'VITE_WEB_HOST'].filter((name) => !env[name])
if (missing.length) {
  console.error(`An app for phones needs ${missing.join(', ')}: see the README`)
  process.exit(1)
}

if (existsSync('android/app/google-services.json')) process.env.VITE_ANDROID_PUSH = '1'
else console.warn('Android gets no push notices: android/app/google-services.json is missing')
await build({ logLevel: 'warn' })
await build({ logLevel: 'warn', configFile: 'vite.chat.config.ts' })

const { hostname } = new URL(env.VITE_WEB_HOST)
writeFileSync(
  'android/app/src/main/res/values/site.xml',
  `<?xml version="1.0" encoding="utf-8"?>
<resources>
    <string name="web_host" translatable="false">${hostname}</string>
</resources>
`,
)
writeFileSync(
  'ios/App/App/App.entitlements',
  `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
	<key>aps-environment</key>
	<string>development</string>
	<key>com.apple.developer.associated-domains</key>
	<array>
		<string>applinks:${hostname}</string>
	</array>
</dict>
</plist>
`,
)

// Only Capacitor's CLI needs Node 22, so both are fetched just for this step.
execSync(`npm exec --yes --package=node@22 --package=@capacitor/cli@${shell.version} -- cap sync`, {
  stdio: 'inherit',
})
