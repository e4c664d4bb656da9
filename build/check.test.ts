/*
 * Hands small invented clients to `check` and compares the whole list of findings. One client is
 * sound; the rows of the table lay their own files over it by path, so a file of the same path is
 * replaced as a whole and the others stay. A row expects exactly one finding, with its file and
 * line, and so fails as well when its files set off a second one. As the files are handed over,
 * `check` doesn't fall back on `readFiles()`.
 */
import { expect, test } from 'vitest'
import { check } from './check'
import type { Files } from './files'

const sound: Files = {
  'src/html/a/list.html':
    '<title data-i18n="list.title">表</title>\n<a url="/html/a/list.html?id=1" data-i18n="[title]list.title;common.ok"></a>',
  'src/html/a/list.ts':
    "import { t } from '#runtime'\nt('common.ok')\nt(`common.${name}`)\nopenWindow('html/a/list.html')",
  'src/kit/look.css':
    '.a { display: grid; gap: 1px }\n/* inset: 0 */\n@supports (inset: 0) { .b { inset: 0 } }',
  'src/locales/zh/list.json': '{ "title": "表" }',
  'src/locales/en/list.json': '{ "title": "List" }',
  'src/locales/zh/common.json': '{ "ok": "好" }',
  'src/locales/en/common.json': '{ "ok": "OK" }',
}

// Guards against false alarms, which the rows below would show less clearly.
test('a sound client has no findings', () => expect(check(sound)).toEqual([]))

test.each<[fault: string, files: Files, found: string]>([
  [
    'a text that one language lacks',
    {
      'src/kit/x.ts': "t('list.more.x')",
      'src/locales/zh/list.json': '{ "title": "表",\n"more": { "x": "多" } }',
    },
    'src/locales/zh/list.json:2: the text list.more.x is missing in the language en',
  ],
  [
    'a text in markup that no language has',
    { 'src/html/a/new.html': '\n<p data-i18n="[title]list.titel"></p>' },
    'src/html/a/new.html:2: no language has the text list.titel',
  ],
  [
    'a text in a script that no language has',
    { 'src/kit/x.ts': "t('comon.ok', '好')" },
    'src/kit/x.ts:1: no language has the text comon.ok',
  ],
  [
    'a text that a helper asks for in vain',
    {
      'src/kit/x.ts': "const text = (key: string) => t(`list.${key}`)\ntext(x ? 'title' : 'titel')",
    },
    'src/kit/x.ts:2: no language has the text list.titel',
  ],
  [
    'a text that a helper with values asks for in vain',
    {
      'src/kit/x.ts':
        "const text = (key: string, values = {}) => t(`list.${key}`, values)\ntext('titel')",
    },
    'src/kit/x.ts:2: no language has the text list.titel',
  ],
  [
    'a text within a text',
    { 'src/kit/x.ts': "`${name}${t('list.titel')}`" },
    'src/kit/x.ts:1: no language has the text list.titel',
  ],
  [
    'a text that no call of a helper shows',
    {
      'src/kit/x.ts': "const text = (key: string) => t(`list.${key}`)\ntext('title')",
      'src/locales/zh/list.json': '{ "title": "表",\n"btnAll": "全部" }',
      'src/locales/en/list.json': '{ "title": "List", "btnAll": "All" }',
    },
    'src/locales/zh/list.json:2: nobody shows the text list.btnAll',
  ],
  [
    'markup that has come to say something else',
    { 'src/html/a/new.html': '<p data-i18n="list.title">单</p>' },
    'src/html/a/new.html:1: here stands “单”, and in list.title “表”',
  ],
  [
    'a text that nobody shows',
    {
      'src/kit/x.ts': 't(`list.opt${state}`)',
      'src/locales/zh/list.json': '{ "title": "表", "opt1": "一",\n"btnAll": "全部" }',
      'src/locales/en/list.json': '{ "title": "List", "opt1": "One", "btnAll": "All" }',
    },
    'src/locales/zh/list.json:2: nobody shows the text list.btnAll',
  ],
  [
    'a link to nowhere',
    { 'src/html/a/new.html': '<a url="a/lost.html"></a>' },
    'src/html/a/new.html:1: there is no screen html/a/lost.html',
  ],
  [
    'an address to nowhere in a script',
    { 'src/runtime/x.ts': 'const x = `${site}/html/a/lost.html?x=1`' },
    'src/runtime/x.ts:1: there is no screen html/a/lost.html',
  ],
  [
    'a room that calls upward',
    { 'src/kit/x.ts': "import {\n  ajax,\n} from '#runtime'" },
    'src/kit/x.ts:3: kit may not call runtime',
  ],
  [
    'a room entered through the window',
    { 'src/runtime/x.ts': "await import('../kit/dialogs')" },
    "src/runtime/x.ts:1: ../kit/dialogs is behind another door: enter it by its name, '#kit'",
  ],
  [
    'a screen that calls the sandbox',
    { 'src/html/b/x.ts': "import { world } from '../../../sandbox/world'" },
    'src/html/b/x.ts:1: ../../../sandbox/world lies outside the client: only tests may call it',
  ],
  [
    'a screen that imports a screen',
    { 'src/html/b/x.ts': "import { rows } from '../a/list'" },
    'src/html/b/x.ts:1: screens never import screens: move what they share to business or blocks',
  ],
  [
    'a line of business that looks into another',
    { 'src/business/chips/x.ts': "import { price } from '../products/price'" },
    "src/business/chips/x.ts:1: ../products/price is behind another door: enter it by its name, '#business/products'",
  ],
  [
    'a gap between flex items',
    { 'src/kit/x.css': '.a { color: red }\n.b {\n  gap: 4px;\n  display: flex;\n}' },
    'src/kit/x.css:3: Chrome 80 lacks gap in flex boxes: use margins, or a grid',
  ],
  [
    'a field that makes another number of what is typed',
    { 'src/html/a/x.ts': 'html`<input\n  name="price"\n  type="number"\n/>`' },
    'src/html/a/x.ts:1: type="number" makes 2050 of 20。50: use inputmode="decimal" or "numeric"',
  ],
])('finds %s', (_, files, found) => expect(check({ ...sound, ...files })).toEqual([found]))
