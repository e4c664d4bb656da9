/*
 * Checks which addresses an article may open, first for the article as a whole through
 * `articleAddress`, then for the links inside its text through `articleText`.
 */
import { expect, test } from 'vitest'
import { articleAddress, articleText } from './article'

/**
 * What `articleAddress` falls back to when `url` is missing or refused.
 */
const own = '/html/cms/articleInfo/showArticleInfo.html?articleId=7'

test.each([
  [null, own],
  ['html/cms/intro.html?from=1', '/html/cms/intro.html?from=1'],
  ['https://example.com/news', 'https://example.com/news'],
  ['javascript:alert(1)//.html', own],
  ['//example.com/html/index.html', own],
  ['/company/companyInfo/ajax/quit', own],
  ['tel:110', own],
])('an article with the address %s opens %s', (url, opened) => {
  const article = { articleId: 7, title: '', summary: '', content: '', url: url as string }
  expect(articleAddress(article)).toBe(opened)
})

test('links within an article lead to screens, sites and telephones only', async () => {
  const links = ['html/index.html', 'https://example.com/', 'tel:4001', '/ajax/quit', 'intent://x']
  const content = `${links.map((link) => `<a href="${link}">${link}</a>`).join('')}<a href="#end"></a>`
  const article = { articleId: 7, title: '', summary: '', url: '', content }
  const { children } = await articleText(article)
  // An accepted address has moved from `href` to `url`. A refused link has neither and gives null,
  // while `#end` keeps its `href`.
  const led = [...children].map((link) => link.getAttribute('url') ?? link.getAttribute('href'))
  expect(led).toEqual(['/html/index.html', ...links.slice(1, 3), null, null, '#end'])
})
