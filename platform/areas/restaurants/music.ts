const RATE = 8000
/** The melody in semitones above the lowest note, one note for each beat. */
const TUNE = [4, 7, 9, 12, 9, 7, 4, 7, 2, 4, 7, 4, 2, 0, 2, 0]
const BEAT = RATE * 0.75

/** A short plucked melody as a WAV file. */
export function tune(): ArrayBuffer {
  const length = TUNE.length * BEAT
  const file = new DataView(new ArrayBuffer(44 + length * 2))
  new Uint8Array(file.buffer).set(new TextEncoder().encode('RIFF....WAVEfmt '))
  new Uint8Array(file.buffer).set(new TextEncoder().encode('data'), 36)
  // The file's and data's sizes and the format: 16-bit PCM samples on one channel at `RATE`.
  const head = { 4: 36 + length * 2, 16: 16, 20: 0x10001, 24: RATE, 28: RATE * 2, 32: 0x100002 }
  for (const [at, value] of Object.entries({ ...head, 40: length * 2 }))
    file.setUint32(Number(at), value, true)

  for (let at = 0; at < length; at++) {
    const time = (at % BEAT) / RATE
    const angle = 2 * Math.PI * 294 * 2 ** (TUNE[Math.floor(at / BEAT)] / 12) * time
    const loudness = 5000 * Math.min(1, time * 200) * Math.exp(-6 * time)
    file.setInt16(44 + at * 2, loudness * (Math.sin(angle) + Math.sin(2 * angle) / 3), true)
  }
  return file.buffer
}
