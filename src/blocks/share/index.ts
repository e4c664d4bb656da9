// Sharing a page to WeChat: from the installed app, and by WeChat's own menu.
export { initShare, type ShareOptions, sharePublicPage } from './share'
