/*
 * Fetches generated pictures through the platform and checks that markup in their text arrives
 * escaped, for several kinds and seeds.
 */
import { expect, test } from 'vitest'
import { type ArtKind, art } from '../../platform/art'
import { platform } from '../setup'

const fetched = async (address: string) =>
  (await platform.fetch(new Request(`http://localhost${address}`))).text()

test.each<ArtKind>(['banner', 'logo', 'invitation'])('text on a %s stays text', async (kind) => {
  const text = '<script>alert("囍")</script>'
  for (const seed of [0, 1, 2, 3]) {
    const address = art(kind, seed, { text })
    const picture = await fetched(address)
    expect(picture).toContain('&#60;')
    expect(picture).not.toContain('<script')
    // The app requests small pictures with this suffix, whatever the URL.
    const small = await fetched(`${address}?imageMogr2/thumbnail/200x`)
    expect(small).toContain('&#60;')
    // The suffix is glued on behind the text parameter, so it must be cut off before the text is
    // drawn.
    expect(small).not.toContain('imageMogr2')
  }
})
