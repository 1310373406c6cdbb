import type { CapacitorBarcodeScannerPlugin } from '@capacitor/barcode-scanner'
import { registerPlugin } from '@capacitor/core'
import { isPhone } from '../platform'
import { sleep } from '../sleep'
import type { ServiceResult } from './result'
import { cancelled, refused, success, unavailable } from './result'

/** Where a browser shows the camera's picture. A phone has a scanner screen of its own and never opens it. */
interface Viewfinder {
  open: () => Promise<HTMLVideoElement>
  /** Aborting it cancels the scan. */
  signal: AbortSignal
}

// Registered by name: the package's entry would add a second, large web decoder to the build.
const nativeScanner = registerPlugin<CapacitorBarcodeScannerPlugin>('CapacitorBarcodeScanner')

const FRAME_INTERVAL = 150
const FRAME_WIDTH = 720

/** Reads one QR code with the camera. `refused`: the camera permission was denied. */
export function scanCode(viewfinder: Viewfinder): Promise<ServiceResult<string>> {
  return (isPhone() ? scanOnPhone() : scanInBrowser(viewfinder)).catch(error => error?.name === 'NotAllowedError' ? refused : unavailable)
}

async function scanOnPhone(): Promise<ServiceResult<string>> {
  const { Camera } = await import('@capacitor/camera')
  const { camera } = await Camera.requestPermissions({ permissions: ['camera'] })
  if (camera !== 'granted') return refused
  return nativeScanner.scanBarcode({
    // Any format, back camera, portrait.
    hint: 17,
    cameraDirection: 1,
    scanOrientation: 1,
    scanButton: false,
    scanInstructions: '将二维码放入框内',
    // The other decoder is Google's, whose services most phones in China lack.
    android: { scanningLibrary: 'zxing' as never },
  }).then(({ ScanResult }) => ScanResult ? success(ScanResult) : cancelled, () => cancelled)
}

async function scanInBrowser({ open, signal }: Viewfinder): Promise<ServiceResult<string>> {
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
  try {
    const { decodeQR } = await import('qr/decode.js')
    if (signal.aborted) return cancelled
    const video = await open()
    video.srcObject = stream
    const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!
    while (!signal.aborted) {
      // The decoder throws for a frame without a code, as does the canvas before the first frame.
      try { return success(decodeQR(frameOf(video, context))) }
      catch { await sleep(FRAME_INTERVAL) }
    }
    return cancelled
  }
  finally { stream.getTracks().forEach(track => track.stop()) }
}

function frameOf(video: HTMLVideoElement, context: CanvasRenderingContext2D) {
  const width = Math.min(FRAME_WIDTH, video.videoWidth)
  const height = Math.round(video.videoHeight * width / video.videoWidth)
  Object.assign(context.canvas, { width, height })
  context.drawImage(video, 0, 0, width, height)
  return context.getImageData(0, 0, width, height)
}
