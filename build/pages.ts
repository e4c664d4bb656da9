// Finds the screens and puts around each what all of them share, so that a screen's .html holds only its own.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative } from 'node:path'
import type { Plugin } from 'vite'
import { askTexts, getLng, PAGE_LANGUAGE } from '../src/runtime/askTexts.ts'
import { watchOwnScript } from '../src/runtime/missingScript.ts'
import { languages, translation } from './texts.ts'

const root = join(import.meta.dirname, '../src')

/** All screens as paths below src, for example html/member/login.html. */
function screens(): string[] {
  return readdirSync(join(root, 'html'), { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.html'))
    .map((file) => `html/${file.replaceAll('\\', '/')}`)
    .sort()
}

/** What a page says by itself when its script doesn't come, in each language. */
const failure = Object.fromEntries(
  languages().map((language) => {
    const { common, kit } = translation(language)
    return [language, [common!.msgStartFailed, kit!.retry]]
  }),
)

/**
 * The first script of every page. Paths are the page's own, since the client can lie anywhere.
 * In development pages bring no texts along, and ask for those of their own language, too.
 */
const firstScript = (file: string, isBuilt: boolean) => `{
const language = (${getLng})()
if (${isBuilt ? `language !== '${PAGE_LANGUAGE}'` : true}) window.askedTexts = { language, request: (${askTexts})('${relative(dirname(file), root)}', language) }
const failure = ${JSON.stringify(failure)}
;(${watchOwnScript})(...(failure[language] || failure['${PAGE_LANGUAGE}']))
}`

/**
 * What stands in the browser's tab and in the title bar comes from the screen's one <title>.
 * `<title data-same-as="html/common/maps_map"></title>` makes a page another address of that screen.
 */
function wrap(fragment: string, file: string): string {
  const title = /<title([^>]*)>([^<]*)<\/title>\s*/.exec(fragment)
  if (!title) throw new Error(`${file} has no <title>`)
  const [whole, attributes = '', text = ''] = title
  const other = /\sdata-same-as="([^"]+)"/.exec(attributes)?.[1]
  if (other) {
    const screen = join(root, `${other}.html`)
    return wrap(readFileSync(screen, 'utf8'), screen)
  }
  const actions = /<nav class="bar-actions"[\s\S]*?<\/nav>\s*/.exec(fragment)?.[0] ?? ''
  const body = fragment.replace(whole, '').replace(actions, '')
  const bare = /\sdata-bar="none"/.test(attributes)
  // On the way back browsers put into a form what stood there, whoever has typed it. What is to come back is kept by its
  // owner, see `keepWithPage`. Only where one signs in, the browser knows more than we do.
  const content = body.replace(/<form\b[\s\S]*?<\/form>/g, (form) =>
    form.includes('type="password"') ? form : form.replace('<form', '<form autocomplete="off"'),
  )
  /** Nothing stands behind a screen that people are sent to from elsewhere. */
  const isFirst = /\sdata-back="none"/.test(attributes)
  const key = /data-i18n="[^"]*"/.exec(attributes)?.[0] ?? ''
  const own = file.replace(/\.html$/, '.ts')
  const script = existsSync(own)
    ? `/${relative(root, own).replaceAll('\\', '/')}`
    : '/html/plain.ts'
  const bar = `<header class="title-bar">
${isFirst ? '' : '<button type="button" class="title-back" aria-label="返回"></button>\n'}<h1 ${key}>${text}</h1>
${actions}</header>`
  // No form is the browser's to send: before scripts run, Enter would put what was typed into the address.
  return `<!doctype html>
<html lang="zh">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<meta name="format-detection" content="telephone=no">
<title ${key}>${text}</title>
<link rel="icon" href="data:,">
<link rel="stylesheet" href="/kit/look.css">
<script type="module" src="${script}"></script>
</head>
<body onsubmit="return false">
${bare ? '' : bar}
${content}
</body>
</html>
`
}

export function pages(): Plugin {
  return {
    name: 'pages',
    config: (_, { command, mode }) => ({
      build: {
        rollupOptions: {
          // Pages for ourselves stay out of what is delivered; measurements need some of them.
          input: screens()
            .filter(
              (screen) =>
                command === 'serve' || mode === 'bench' || !screen.startsWith('html/dev/'),
            )
            .map((screen) => join(root, screen)),
        },
      },
    }),
    transformIndexHtml: {
      order: 'pre',
      handler: (html, { filename, server }) => {
        // The page of the test runner, for one, lies elsewhere and is whole.
        if (/<html/i.test(html)) return html
        return {
          html: wrap(html, filename),
          tags: [
            { tag: 'script', children: firstScript(filename, !server), injectTo: 'head-prepend' },
          ],
        }
      },
    },
  }
}
