// Articles: where one leads, and its text as it may stand on a page.
import { sanitise } from '#kit'
import { isHttp, ownScreen, pictureUrl, safeUrl } from '#runtime'
import type { ArticleInfo } from './platform'

/** Of what somebody has written, only the client's own screens and web sites are opened. */
const linkTo = (address: string): string => ownScreen(address) || (isHttp(address) ? address : '')

/** To what its `url` names, else to its own text. */
export const articleAddress = ({ articleId, url }: ArticleInfo): string =>
  linkTo(url) || `/html/cms/articleInfo/showArticleInfo.html?articleId=${articleId}`

/** Its pictures open in the viewer, and its links like all others. */
export async function articleText({ content }: ArticleInfo): Promise<DocumentFragment> {
  const template = document.createElement('template')
  template.innerHTML = await sanitise(content ?? '')
  // Paths are the server's: the pages of the installed app lie elsewhere.
  for (const name of ['src', 'poster']) {
    for (const medium of template.content.querySelectorAll(`[${name}]`)) {
      medium.setAttribute(name, pictureUrl(medium.getAttribute(name)!))
    }
  }
  for (const picture of template.content.querySelectorAll('img')) {
    // Whoever wrote the article said nothing of it: it is passed over, and not read out by its address.
    if (!picture.alt) picture.alt = ''
    // One that is a link leads where that does.
    if (!picture.closest('a')) Object.assign(picture.dataset, { previewSrc: '', previewGroup: '1' })
  }
  for (const link of template.content.querySelectorAll('a')) {
    const address = link.getAttribute('href') ?? ''
    // A place in the text.
    if (address.startsWith('#')) continue
    link.removeAttribute('href')
    const url = /^tel:/i.test(address) ? safeUrl(address) : linkTo(address)
    if (url) link.setAttribute('url', url)
  }
  return template.content
}
