// Draws the phones' icons and start screen from the site's icon.
// Run by hand after a change: npx tsx scripts/draw-native-icons.ts
import { mkdirSync, readFileSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'

const ANDROID = 'android/app/src/main/res/drawable-xxxhdpi'
const IOS = 'ios/App/App/Assets.xcassets'

// The file has one layer per line, on a 64 x 64 canvas.
const [, colours, tile, fruit, blossom] = readFileSync('public/favicon.svg', 'utf8').split('\n')
/** The systems round the corners themselves. */
const ground = colours + tile.replace(/ rx="\d+"/, '')

async function draw(file: string, size: number, layers: string, margin = 0) {
  const box = `${-margin} ${-margin} ${64 + 2 * margin} ${64 + 2 * margin}`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="${box}">${layers}</svg>`
  const picture = sharp(Buffer.from(svg))
  // The App Store refuses an icon that could be transparent.
  if (layers.startsWith(ground)) picture.removeAlpha()
  mkdirSync(dirname(file), { recursive: true })
  await picture.png({ compressionLevel: 9 }).toFile(file)
}

await draw(`${ANDROID}/ic_launcher_background.png`, 432, ground)
// An Android launcher may crop the 108 dp icon to a circle of 66 dp.
await draw(`${ANDROID}/ic_launcher_foreground.png`, 432, fruit + blossom, 20)
await draw(`${ANDROID}/ic_notice.png`, 96, fruit)
await draw(`${IOS}/AppIcon.appiconset/AppIcon-512@2x.png`, 1024, ground + fruit + blossom)
await draw(`${IOS}/Splash.imageset/splash.png`, 288, colours + tile + fruit + blossom)
