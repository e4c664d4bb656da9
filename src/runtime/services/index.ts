// What the device and WeChat do for a screen: pictures, codes, the position, sharing, paying.
export * from './barcodes'
export * from './clipboard'
export * from './pay'
export * from './share'
export * from './upload'
export * from './weixin'
