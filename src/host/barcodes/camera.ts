// The browser's camera as a scanner.
import type { Barcode, Scanner } from './barcode'
import { read } from './reader'

/** Codes are large in the picture that people hold up: a coarse one is read faster. */
const WIDTH = 640
/**
 * Milliseconds between two looks, counted from the end of a read, so a slow read never overlaps
 * the next.
 */
const PAUSE = 100

export async function openCamera(
  place: HTMLElement,
  found: (code: Barcode) => void,
): Promise<Scanner> {
  const camera = await navigator.mediaDevices.getUserMedia({
    video: { facingMode: 'environment' },
  })
  const video = document.createElement('video')
  video.setAttribute('playsinline', '')
  video.muted = true
  video.srcObject = camera
  place.append(video)

  let open = true
  const close = () => {
    open = false
    for (const track of camera.getTracks()) track.stop()
    video.remove()
  }
  const look = async () => {
    const canvas = document.createElement('canvas')
    const context = canvas.getContext('2d', { willReadFrequently: true })!
    while (open) {
      // The width is 0 until the video's metadata has come, and the scaling below divides by it.
      if (video.videoWidth) {
        canvas.width = Math.min(WIDTH, video.videoWidth)
        // Keeps the proportions: 1280 × 720 becomes 640 × 360, while a video narrower than `WIDTH`
        // keeps its size.
        canvas.height = (canvas.width / video.videoWidth) * video.videoHeight
        context.drawImage(video, 0, 0, canvas.width, canvas.height)
        const code = await read(context.getImageData(0, 0, canvas.width, canvas.height))
        // `close` may have been called during the read; a code that comes after it is dropped.
        if (code && open) {
          close()
          return found({ ...code, file: '' })
        }
      }
      await new Promise((resolve) => setTimeout(resolve, PAUSE))
    }
  }
  // The camera already runs here, so a refused play has to switch it off before the error goes on.
  await video.play().catch((error) => {
    close()
    throw error
  })
  look()
  return { close }
}
