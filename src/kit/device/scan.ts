import { loadAbove, toast } from '../dialogs'
import { openLayer } from './layer'
import { nativeShell } from './native'

async function readByPlugin(): Promise<string | null> {
  const plugin = await loadAbove(() => import('@capacitor/barcode-scanner'))
  if (!plugin) return null
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = plugin
  const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
    hint: CapacitorBarcodeScannerTypeHint.ALL,
    scanInstructions: '将二维码或条形码放入框内',
  })
  return ScanResult
}

/** A second tap within this time belongs to the first: milliseconds. */
const DOUBLE_TAP = 1000
let openedAt = 0

/**
 * Scans a QR code or bar code. If none was read, it shows a toast and resolves to undefined. Callers
 * need no lock: the second tap of a double tap is ignored, and a later call replaces a scanner that
 * has never answered.
 */
export async function scanCode(): Promise<string | undefined> {
  if (Date.now() - openedAt < DOUBLE_TAP) return undefined
  openedAt = Date.now()
  const own = openedAt
  const text = await (nativeShell
    ? readByPlugin()
    : openLayer<string>(() => import('./Scanner.vue'))
  ).catch(() => undefined)
  if (openedAt !== own) return undefined
  openedAt = 0
  // A scanner that could not open has told why.
  if (text === null) return undefined
  if (!text) toast('扫描已取消')
  return text
}
