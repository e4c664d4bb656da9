// The check values of the readers' messages. Both have the polynomial 0x1021; one is worked from the low bit up.

const table = (step: (value: number) => number, start: (byte: number) => number) =>
  Uint16Array.from({ length: 256 }, (_, byte) => {
    let value = start(byte)
    for (let bit = 0; bit < 8; bit++) value = step(value)
    return value
  })

const fromLowBit = table(
  (value) => (value >> 1) ^ (value & 1 ? 0x8408 : 0),
  (byte) => byte,
)
const fromHighBit = table(
  (value) => (value << 1) ^ (value & 0x8000 ? 0x1021 : 0),
  (byte) => byte << 8,
)

export function crc16Mcrf4xx(bytes: ArrayLike<number>): number {
  let value = 0xffff
  for (let i = 0; i < bytes.length; i++) {
    value = (value >> 8) ^ fromLowBit[(value ^ bytes[i]!) & 0xff]!
  }
  return value
}

export function crc16Xmodem(bytes: ArrayLike<number>): number {
  let value = 0
  for (let i = 0; i < bytes.length; i++) {
    value = ((value << 8) & 0xffff) ^ fromHighBit[(value >> 8) ^ bytes[i]!]!
  }
  return value
}
