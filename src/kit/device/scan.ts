import { toast } from '../dialogs'
import { type Layer, openLayer } from './layer'
import { nativeShell } from './native'

async function readByPlugin(): Promise<string | undefined> {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import(
    '@capacitor/barcode-scanner'
  )
  const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
    hint: CapacitorBarcodeScannerTypeHint.ALL,
    scanInstructions: '将二维码或条形码放入框内',
  })
  return ScanResult
}

const open = (): Layer<string> =>
  nativeShell
    ? { answer: readByPlugin(), close: () => {} }
    : openLayer<string>(() => import('./Scanner.vue'))

/** A second tap within this time belongs to the first: milliseconds. */
const DOUBLE_TAP = 1000
let current: { scanner: Layer<string>; openedAt: number } | undefined

/**
 * Scans a QR code or bar code. If none was read, it shows a toast and resolves to undefined. Callers
 * need no lock: the second tap of a double tap is ignored, and a later call replaces a scanner that
 * has never answered.
 */
export async function scanCode(): Promise<string | undefined> {
  const before = current
  if (before && Date.now() - before.openedAt < DOUBLE_TAP) return undefined
  const own = { scanner: open(), openedAt: Date.now() }
  current = own
  before?.scanner.close()
  const text = await own.scanner.answer.catch(() => undefined)
  if (current !== own) return undefined
  current = undefined
  if (!text) toast('扫描已取消')
  return text
}
