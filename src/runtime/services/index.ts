// What the device and WeChat do for a screen: pictures, codes, the position, paying.
export * from './barcodes'
export * from './clipboard'
export * from './inviteLink'
export * from './pay'
export * from './position'
export * from './upload'
export * from './weixin'
