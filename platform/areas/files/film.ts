import { readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

/** A short wedding film, used wherever the samples need a video. */
export const film = '/api/files/film.mp4'

export function filmFile(): [name: string, bytes: ArrayBuffer] {
  const folder = dirname(fileURLToPath(import.meta.url))
  return ['film.mp4', new Uint8Array(readFileSync(join(folder, 'film.mp4'))).buffer]
}
