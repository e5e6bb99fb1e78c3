import { openLayer } from './layer'
import { nativeShell } from './native'

/** The text of a QR code or bar code. Fails when the user cancels. */
export async function scanCode(): Promise<string> {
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
  const text = await openLayer<string>(() => import('./Scanner.vue')).answer
  if (!text) throw new Error('扫描已取消')
  return text
}
