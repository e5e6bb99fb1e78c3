// Makes the pictures and voice clips of the sample conversation. Run by hand after a change:
// npx tsx scripts/draw-chat.ts
// It needs espeak-ng, lame, the font "Noto Color Emoji", and Chromium on PATH or in CHROMIUM_PATH.
import { execFileSync } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import sharp from 'sharp'
import { type ArtKind, draw } from '../platform/art'
import { emojiList } from '../src/features/chat/local/emoji'
import { launch } from './chromium'

/**
 * Turns an address of the site into a path under `public`, and creates its folder so that the
 * caller can write there at once. The path is relative, so the script has to be started from the
 * project's root.
 */
function place(address: string) {
  const path = join('public', address)
  mkdirSync(dirname(path), { recursive: true })
  return path
}

const browser = await launch()
const page = await browser.newPage({ viewport: { width: 64, height: 64 } })
for (const { character, url } of emojiList) {
  // The line height equals the viewport's 64 pixels, which centres the character vertically, and
  // `nowrap` keeps a wide one on a single line.
  const style = "margin:0;font:52px/64px 'Noto Color Emoji';text-align:center;white-space:nowrap"
  await page.setContent(`<body style="${style}">${character}</body>`)
  // Leaves out the white page behind the character, so the picture stays transparent around it.
  const picture = sharp(await page.screenshot({ omitBackground: true }))
  // The address in the emoji list decides both the place and the format, so the file's content
  // agrees with its extension.
  await picture.toFormat(url.endsWith('gif') ? 'gif' : 'png', { colours: 64 }).toFile(place(url))
}
await browser.close()

const photos: [file: string, kind: ArtKind, seed: string, width: number, wide?: boolean][] = [
  ['face', 'portrait', '2', 160],
  ['im/face/face_1', 'portrait', '5', 160],
  ['im/face/face_2', 'portrait', '8', 160],
  ['p10', 'gift', '3', 400],
  ['q', 'gift', '7', 800, true],
]
for (const [file, kind, seed, width, wide] of photos) {
  // If `draw` returns nothing, the buffer is empty and sharp rejects it, which stops the script
  // before a file is written.
  const picture = Buffer.from(draw(kind, seed, { wide }, width) ?? '')
  await sharp(picture)
    .resize(width)
    .toFile(place(`static/img/${file}.jpg`))
}

/**
 * One drawing serves both sizes below. PNG keeps the area outside the rounded corners transparent,
 * which JPEG could not.
 */
const envelope = Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 160">
  <rect x="22" y="4" width="116" height="152" rx="14" fill="#b3201c"/>
  <path d="M22 18A14 14 0 0 1 36 4h88a14 14 0 0 1 14 14v30Q80 88 22 48z" fill="#f26a4f"/>
  <circle cx="80" cy="68" r="20" fill="#ffd36b"/><path d="M73 61h14v14H73z" fill="#b3201c"/>
</svg>`)
await sharp(envelope).toFile(place('static/img/red-envelope.png'))
await sharp(envelope).resize(64).toFile(place('static/img/red-envelope-chat.png'))

/**
 * Pinyin with a tone number after each syllable, as the voice chosen below reads it. The order
 * matters, since a clip is named by its position: the first becomes 1.mp3.
 */
const spoken = [
  'nin2 hao3, wo3 men5 jin1 tian1 jiu4 wei4 nin2 bu3 fa1, qing3 nin2 zhu4 yi4 cha2 shou1.',
  'hao3 de5, xie4 xie5 ni3, wo3 xian4 zai4 jiu4 pai1 zhang1 zhao4 pian4 fa1 gei3 ni3.',
]
for (const [at, words] of spoken.entries()) {
  // The sound goes from one program to the other in memory, without a file between. `execFileSync`
  // throws if either is absent or fails, so no broken clip is written.
  const input = execFileSync('espeak-ng', ['-v', 'cmn-latn-pinyin', '-s', '140', '--stdout', words])
  const clip = execFileSync('lame', ['--quiet', '-b', '32', '-', '-'], { input })
  writeFileSync(place(`static/voice/${at + 1}.mp3`), clip)
}
