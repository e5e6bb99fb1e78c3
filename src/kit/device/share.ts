import { toast } from '../dialogs'
import { nativeShell } from './native'

export interface ShareCard {
  link: string
  title: string
  summary?: string
  /** the address of the card's picture */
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
    // Closing the sheet is an answer, too.
    const { name, message } = error as Error
    if (name !== 'AbortError' && !/cancel/i.test(message)) toast('分享没有打开，请复制链接')
  }
}
