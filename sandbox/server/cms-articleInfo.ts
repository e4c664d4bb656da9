// /cms/articleInfo/…: articles, which everybody may read.
import { type Calls, ok, open, page, refuse } from './call'

/**
 * Reads from `world.articles` without a sign-in, either a page of all rows or one article by its
 * id, refusing unknown ids.
 */
export const articleInfo: Calls = {
  '/cms/articleInfo/ajax/listArticleInfo': open(({ world, params }) =>
    ok(page(world.articles.rows, params)),
  ),

  '/cms/articleInfo/ajax/loadArticleInfo': open(({ world, params }) => {
    const article = world.articles.get(params.text('articleId'))
    return article ? ok(article) : refuse('文章不存在！')
  }),
}
