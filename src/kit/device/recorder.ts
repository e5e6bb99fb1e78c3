export interface Recording {
  /** Releases the microphone, after which `clip` resolves. */
  stop(): void
  /** The audio in the device's own format. It also resolves if the system stops the recording. */
  clip: Promise<Blob>
}

/** Starts recording. Resolves to null if there is no microphone or the user denies access. */
export async function record(): Promise<Recording | null> {
  let stream: MediaStream | undefined
  const release = () => {
    for (const track of stream?.getTracks() ?? []) track.stop()
  }
  try {
    stream = await navigator.mediaDevices.getUserMedia({ audio: true })
    const recorder = new MediaRecorder(stream)
    const pieces: Blob[] = []
    recorder.ondataavailable = ({ data }) => pieces.push(data)
    const clip = new Promise<Blob>((resolve) => {
      recorder.onstop = () => {
        release()
        resolve(new Blob(pieces, { type: pieces[0]?.type }))
      }
    })
    recorder.start()
    return { clip, stop: () => recorder.state !== 'inactive' && recorder.stop() }
  } catch {
    release()
    return null
  }
}
