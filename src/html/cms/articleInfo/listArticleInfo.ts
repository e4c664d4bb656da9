// Articles of the platform: help, and news. Everybody may read them, also who hasn't signed in.
import { ListScreen } from '#blocks/list'
import { type ArticleInfo, articleAddress } from '#business/platform'
import { html, icon, nothing } from '#kit'
import { initWindowReady } from '#runtime'

/** How much of its summary a row has room for. */
const SHORT = 45

initWindowReady({
  plusReady() {
    new ListScreen<ArticleInfo>({
      url: '/cms/articleInfo/ajax/listArticleInfo',
      key: ({ articleId }) => articleId,
      row: ({ title, summary }) =>
        html`${icon('newspaper', 28)}
          <div class="grow">
            <h2>${title}</h2>
            ${summary ? html`<p>${[...summary].slice(0, SHORT).join('')}...</p>` : nothing}
          </div>`,
      open: articleAddress,
    })
  },
})
