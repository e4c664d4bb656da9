// Makes a photo small and upright before it travels.
import Compressor from 'compressorjs'

const SIDE = 800
const QUALITY = 0.9

/** At most 800 pixels wide and high, never enlarged; what the camera noted of time and place stays. */
export function smallPicture(picture: File): Promise<File> {
  // It may move, which a canvas can't keep.
  if (picture.type === 'image/gif') return Promise.resolve(picture)
  return new Promise((resolve, reject) => {
    new Compressor(picture, {
      maxWidth: SIDE,
      maxHeight: SIDE,
      quality: QUALITY,
      retainExif: true,
      // The server takes no others.
      mimeType: picture.type === 'image/png' ? 'image/png' : 'image/jpeg',
      success: (small) => resolve(small as File),
      error: reject,
    })
  })
}
