export interface Recording {
  /** Lets go of the microphone; `clip` follows. */
  stop(): void
  /** what was heard, in the device's own format; also when the system ended the recording */
  clip: Promise<Blob>
}

/** Starts the microphone; nothing where there is none, or the user refuses it. */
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
