// An article of the platform, for everybody.
import { sharePublicPage } from '#blocks/share'
import { type ArticleInfo, articleText } from '#business/platform'
import { html, render, setTitle } from '#kit'
import { initWindowReady, isWeiXin, loadRecord, t, UrlParam } from '#runtime'
import './article.css'

initWindowReady({
  plusReady() {
    let tell = (_: ArticleInfo) => {}
    const article = new Promise<ArticleInfo>((known) => {
      tell = known
    })
    const answered = show(tell)
    const shared = sharePublicPage(article.then(cardOf))
    if (isWeiXin()) dimUntil(Promise.race([answered, shared]))
  },
})

/** Shows the article and tells it, perhaps only when the user has tried again. */
async function show(tell: (article: ArticleInfo) => void): Promise<void> {
  const main = document.querySelector('main')!
  const query = { articleId: UrlParam.param('articleId') }
  const url = '/cms/articleInfo/ajax/loadArticleInfo'
  const answer = await loadRecord<ArticleInfo>(main, url, query, () => show(tell))
  if (!answer) return
  const { data } = answer
  setTitle(data.title)
  render(html`<div class="card"><article>${await articleText(data)}</article></div>`, main)
  tell(data)
}

const cardOf = ({ title, summary }: ArticleInfo) => ({
  title: `${title} - ${t('common.systemName')}`,
  desc: summary,
})

/** A shared article opens within a chat: until something has come, the screen is dim, or until it is tapped. */
function dimUntil(come: Promise<unknown>): void {
  const mask = document.createElement('div')
  mask.className = 'weui-mask'
  mask.onclick = () => mask.remove()
  document.body.append(mask)
  come.finally(() => mask.remove())
}
