// What somebody writes with a finger on the glass, as a picture.
import { crc32, deflateSync } from 'node:zlib'

const [width, height] = [160, 64]

/** A PNG image as a data address: some loops from left to right. */
export function handwriting(): string {
  // A grey value for each dot, and the number of the row's filter before it.
  const dots = Buffer.alloc((width + 1) * height, 255)
  for (let row = 0; row < height; row++) dots[row * (width + 1)] = 0
  for (let turn = 0; turn < 40; turn += 0.02) {
    const x = Math.round(12 + turn * 3.2 + Math.sin(turn) * 10)
    const y = Math.round(height / 2 + Math.cos(turn * 1.1) * (20 - turn / 4))
    for (const side of [0, 1]) dots[y * (width + 1) + 1 + x + side] = 20
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.writeUInt8(8, 8)
  const parts = [part('IHDR', header), part('IDAT', deflateSync(dots)), part('IEND')]
  const file = Buffer.concat([Buffer.from('89504e470d0a1a0a', 'hex'), ...parts])
  return `data:image/png;base64,${file.toString('base64')}`
}

function part(name: string, content = Buffer.alloc(0)): Buffer {
  const body = Buffer.concat([Buffer.from(name), content])
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)]
  length.writeUInt32BE(content.length)
  check.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, check])
}
