import { toast } from '../dialogs'
import { nativeShell } from './native'

export interface ShareCard {
  link: string
  title: string
  summary?: string
  /** The URL of the preview picture. */
  picture?: string
}

/** Whether the system has a share sheet of its own. */
export const canShare = () => !!nativeShell || 'share' in navigator

/** Hands the link to the system's share sheet. */
export async function shareLink({ link, title, summary = '' }: ShareCard): Promise<void> {
  const card = { title, text: summary, url: link }
  try {
    if (nativeShell) await (await import('@capacitor/share')).Share.share(card)
    else await navigator.share(card)
  } catch (error) {
    // Dismissing the share sheet rejects too, but is not a failure.
    const { name, message } = error as Error
    if (name !== 'AbortError' && !/cancel/i.test(message)) toast('分享没有打开，请复制链接')
  }
}
