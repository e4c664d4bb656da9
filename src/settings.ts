// What a build is made for. Every value comes from the environment at build time; .env.example tells their meaning.

const env = import.meta.env

/** Scheme and host of the JSON server, without a trailing slash. */
export const serverUrl: string = env.APP_SERVER_URL || location.origin
export const appVersion: string = env.APP_VERSION || '100000001'
export const appId: string = env.APP_ID || ''
export const contextPath: string = env.APP_CONTEXT_PATH || ''
/** The kind of chip reader; an app package that is made for another one says so itself. */
export const builtForReader: string = env.APP_CHIP_DEVICE_TYPE || 'A100'
/** The WeChat service that signs users in; in development the sandbox plays it. */
export const wechatUrl: string =
  env.APP_WECHAT_URL || (env.DEV ? location.origin : 'https://open.weixin.qq.com')
/** The service that offers newer releases of the installed app. */
export const updateUrl: string = env.APP_UPDATE_URL || serverUrl
/** The site that shared links lead to. */
export const siteUrl: string = env.APP_SITE_URL || serverUrl
/** The platform's telephone number, for questions about orders. */
export const serviceTel: string = env.APP_SERVICE_TEL || ''
/** The last digits of the phone that gets the codes for fetching hotel bookings; in development the sandbox's. */
export const bookingCodePhone: string = env.APP_BOOKING_CODE_PHONE || (env.DEV ? '9001' : '')
/** The platform's own company, whose people solve what is asked about its projects. */
export const pmStaffComId: string = env.APP_PM_STAFF_COM_ID || ''

// Web maps: the addresses of the services' scripts, and the keys they ask for. In development the sandbox draws them.
export const tiandituUrl: string =
  env.APP_TIANDITU_URL || (env.DEV ? '/sandbox/tianditu' : 'https://api.tianditu.gov.cn/api?v=4.0')
export const tiandituKey: string = env.APP_TIANDITU_KEY || ''
export const amapUrl: string =
  env.APP_AMAP_URL || (env.DEV ? '/sandbox/amap' : 'https://webapi.amap.com/maps?v=2.0')
export const amapKey: string = env.APP_AMAP_KEY || ''
export const amapSecurityCode: string = env.APP_AMAP_SECURITY_CODE || ''
