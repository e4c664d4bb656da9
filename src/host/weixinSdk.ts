// A file of its own, so that what its older module format needs is loaded with it and not by every page.
export { default } from 'weixin-js-sdk'
