// Printed QR codes that stand for a piece of linen, as its chip does.
export { qrCodeFields, type SysQrCode } from './qrCode'
