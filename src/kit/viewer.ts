import { showImagePreview } from 'vant/es/image-preview'
import 'vant/es/image-preview/style'
import { overlay } from './dialogs'

/** Vant has a single viewer, so opening it again replaces what it shows. */
let closed = () => {}

export function showPictures(images: string[], startPosition: number, showIndex: boolean) {
  closed()
  const viewer = showImagePreview({
    images,
    startPosition,
    showIndex,
    closeable: true,
    onClose: () => closed(),
  })
  closed = overlay(() => viewer?.close())
}
