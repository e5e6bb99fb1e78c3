import { Brush } from './art/brush'
import { cakes } from './art/cakes'
import { cars } from './art/cars'
import { couples } from './art/couples'
import { dresses } from './art/dresses'
import { flowers } from './art/flower-scenes'
import { foods } from './art/foods'
import { gifts } from './art/gifts'
import { halls } from './art/halls'
import { invitations } from './art/invitations'
import { portraits } from './art/portraits'
import { asWebp, canRaster } from './art/raster'
import { banners, logos } from './art/signs'
import { stages } from './art/stages'
import { things } from './art/things'
import { type Module, refuse } from './core'

export type ArtKind =
  | 'hall'
  | 'flowers'
  | 'car'
  | 'cake'
  | 'couple'
  | 'dress'
  | 'portrait'
  | 'food'
  | 'stage'
  | 'gift'
  | 'invitation'
  | 'banner'
  | 'logo'
  | 'thing'

interface ArtOptions {
  /** a banner's headline, an invitation's names, the name that a logo shortens, or a thing's icon */
  text?: string
  /** 800 x 450 in place of 800 x 800; a banner is always 750 x 320 */
  wide?: boolean
}

const scenes = new Map<string, (b: Brush) => string>(
  Object.entries({
    hall: halls,
    flowers,
    car: cars,
    cake: cakes,
    couple: couples,
    dress: dresses,
    portrait: portraits,
    food: foods,
    stage: stages,
    gift: gifts,
    invitation: invitations,
    banner: banners,
    logo: logos,
    thing: things,
  } satisfies Record<ArtKind, (b: Brush) => string>),
)

/**
 * The URL of a generated image. The same kind and seed always give the same image. A portrait shows
 * a man if its seed begins with "m", and a woman with "f". A word in the seed may select the scene
 * ("lawn-2" is a hall on a lawn); each kind's file lists its words.
 */
export function art(kind: ArtKind, seed: number | string, options: ArtOptions = {}): string {
  const query = new URLSearchParams()
  if (options.text) query.set('text', options.text)
  if (options.wide) query.set('wide', '1')
  const tail = query.toString()
  return `/api/art/${kind}/${encodeURIComponent(seed)}.svg${tail && `?${tail}`}`
}

export function draw(
  kind: string,
  seed: string,
  { text, wide }: ArtOptions,
  shownWidth: number,
): string | undefined {
  const scene = scenes.get(kind)
  if (!scene) return undefined
  const [width, height] = kind === 'banner' ? [750, 320] : [800, wide ? 450 : 800]
  const spare = Math.round((width / height) * 400 - 400)
  const isSmall = shownWidth / (800 + 2 * spare) < 0.6
  const brush = new Brush(kind, seed, text, -spare, 800 + spare, isSmall)
  const content = scene(brush)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${brush.left} 0 ${brush.width} 800">${brush.definitions()}${content}</svg>`
}

export const artModule: Module = ({ get }) => {
  get('/art/:kind/:name', async ({ context }) => {
    const { kind, name } = context.req.param() as Record<string, string>
    // A size suffix ("?imageMogr2/…") may follow a query; a question mark of our own is encoded.
    const query = new URLSearchParams(context.req.url.split('?')[1])
    const width =
      Number(/imageMogr2\/thumbnail\/(\d{1,4})x/.exec(context.req.url)?.[1]) || undefined
    const drawing =
      draw(
        kind,
        name.replace(/\.svg$/, ''),
        { text: query.get('text') ?? '', wide: query.has('wide') },
        width ?? Number.POSITIVE_INFINITY,
      ) ?? refuse('图片不存在', 404)
    // A browser renders each SVG as a document on its main thread, so WebP is sent if possible.
    const isRaster = context.req.header('accept')?.includes('image/webp') && canRaster(drawing)
    const picture = isRaster
      ? new Uint8Array(await asWebp(context.req.url, drawing, width))
      : drawing
    return new Response(picture, {
      headers: {
        'content-type': isRaster ? 'image/webp' : 'image/svg+xml; charset=utf-8',
        'cache-control': 'public, max-age=2592000',
        vary: 'accept',
      },
    })
  })
}
