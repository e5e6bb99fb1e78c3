import { toast } from '../dialogs'
import { openLayer } from './layer'
import { nativeShell } from './native'

async function read(): Promise<string | undefined> {
  if (nativeShell) {
    const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import(
      '@capacitor/barcode-scanner'
    )
    const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
      hint: CapacitorBarcodeScannerTypeHint.ALL,
      scanInstructions: '将二维码或条形码放入框内',
    })
    return ScanResult
  }
  return openLayer<string>(() => import('./Scanner.vue')).answer
}

/** Scans a QR code or bar code. If none was read, it shows a toast and resolves to undefined. */
export async function scanCode(): Promise<string | undefined> {
  const text = await read().catch(() => undefined)
  if (!text) toast('扫描已取消')
  return text
}
