/*
 * Tables of inputs and expected results pin down how queries are read, which addresses may be
 * opened and which path a screen has. The functions read `location` when they are called, so tests
 * that need another page swap its address with `replaceState`, which loads nothing, and put the
 * old one back for those that follow.
 */
import { expect, test } from 'vitest'
import { isOwnPath, makeUrl, ownScreen, Query, safeUrl } from './address'
import { json2parameter } from './encoding'

// An empty value doesn't join earlier ones but starts a new entry, so `a=1&a` gives ''. `%E4%B8`
// is a character cut short: decoding throws, and the raw text stays.
test.each([
  ['?a=1&a=2&b=', { a: ['1', '2'], b: '' }],
  ['?a=1&a', { a: '' }],
  ['?x=a%3Db', { x: 'a=b' }],
  ['?x=a=b&&y=1+2', { x: 'a=b', y: '1+2' }],
  ['?x=%E4%B8', { x: '%E4%B8' }],
  ['', {}],
])('reads the query %s', (search, params) => {
  expect(new Query(search).params()).toEqual(params)
})

test('a query is encoded once and reads back as it was', () => {
  const params = { name: '希尔顿 & Co=1#', id: '7' }
  expect(new Query(json2parameter(params)).params()).toEqual(params)
})

// Trimming doesn't reach the line break inside `java\nscript:`; that address is turned down for
// its control character.
test.each([
  ['/html/member/ucenter.html?a=1', true],
  ['html/a.html', true],
  ['https://example.com/a', true],
  ['tel:+86-13800000000', true],
  ['tel:110;phone-context=x', false],
  ['javascript:alert(1)', false],
  [' JavaScript:alert(1)', false],
  ['java\nscript:alert(1)', false],
  ['//evil.example/html/a.html', false],
  ['/\\evil.example', false],
  ['/html/../../secret', false],
  ['data:text/html,x', false],
  ['intent://x#Intent;end', false],
])('%s may be opened: %s', (address, allowed) => {
  expect(Boolean(safeUrl(address))).toBe(allowed)
})

test('an address of another site is no own path', () => {
  expect(isOwnPath('https://example.com/html/a.html')).toBe(false)
})

test.each([
  ['/member/ucenter.html', '/html/member/ucenter.html'],
  ['html/a.html?id=1', '/html/a.html?id=1'],
  [makeUrl('/html/a.html?id=1'), '/html/a.html?id=1'],
  ['123', ''],
  ['https://evil.example/html/a.html', ''],
  ['//evil.example/html/a.html', ''],
  ['javascript:alert(1)//.html', ''],
  [new URL('/upload/a.html', location.href).href, ''],
  [`${makeUrl('/html/')}%2e%2e/upload/a.html`, ''],
])('the screen that %s names', (address, screen) => {
  expect(ownScreen(address)).toBe(screen)
})

test.each([
  ['/html/member/login.html', '/html/a.html'],
  ['/site/html/member/login.html', '/site/html/a.html'],
  ['/two/folders/html/member/login.html', '/two/folders/html/a.html'],
])('from %s the way leads to %s', (page, address) => {
  const { href } = location
  history.replaceState(history.state, '', page)
  expect(makeUrl('/html/a.html')).toBe(address)
  history.replaceState(history.state, '', href)
})

test('an app’s page knows its own screens by their address on the server', () => {
  const { href, origin } = location
  history.replaceState(history.state, '', '/app/folder/html/member/login.html')
  // The page's folder is /app/folder here, so the match comes from the server's address with
  // `siteFolder`.
  expect(ownScreen(`${origin}/html/a.html?id=1`)).toBe('/html/a.html?id=1')
  history.replaceState(history.state, '', href)
})
