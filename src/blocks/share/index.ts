// Sharing a page to WeChat: from the installed app, and by WeChat's own menu.
export { initShare, sharePublicPage } from './share'
