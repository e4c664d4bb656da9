/*
 * Runs the exchange between records and markup in both directions: forms read with `toJSON` and
 * `formFields`, fields set with `fillFormData`, display elements filled with `fillNodeData`. Each
 * test first replaces the whole body through `page`, so no markup of an earlier test is left to
 * match a selector. Results are read from the document or through `toJSON`, so filling and reading
 * also check each other.
 */
import { expect, test, vi } from 'vitest'
import { addImage } from './addImage'
import { makeAjaxUrl } from './ajax'
import { fillFormData, fillNodeData, formFields, toJSON } from './forms'

const page = (markup: string) => {
  document.body.innerHTML = markup
  return document.body
}

test('a form becomes a record of what it would submit', () => {
  page(`<form id="formData">
    <input name="a" value=""><input name="a" value="x"><input name="a" value="y">
    <input name="b" value="x"><input name="b" value="">
    <input name="c.d.e" value="deep"><input name="c.length" value="200"><input name="c.f" value="">
    <input name="off" value="1" disabled><input type="checkbox" name="no" value="1">
    <input type="checkbox" name="yes" value="1" checked>
    <select name="many" multiple><option selected>1</option><option selected>2</option></select>
    <textarea name="note">一\n二</textarea>
    <input type="file" name="file"><button name="button" value="1"></button>
  </form>`)
  // The empty first `a` gives way to x, since only a nonempty value starts a list; `b` begins with
  // x, so its later empty text is kept. Disabled and unticked fields are missing, as are the file
  // and the button, and the line break comes out as CRLF.
  expect(toJSON('#formData')).toEqual({
    a: ['x', 'y'],
    b: ['x', ''],
    c: { d: { e: 'deep' }, length: '200', f: '' },
    yes: '1',
    many: ['1', '2'],
    note: '一\r\n二',
  })
})

test('a form goes out as it stands, rows and repeated names included', () => {
  page(`<form><input name="cus.id" value="7"><input name="imgUrl" value="/a.png"><input name="imgUrl" value="/b.png">
    <input name="lines[0].qty" value="2"><input name="lines[1].qty" value=""><input name="flag" value="0"></form>`)
  // `flag` from the second argument replaces the form's 0 instead of joining it, and the list
  // under `name` becomes a repeated field. Decoding only makes the expectation readable.
  expect(decodeURIComponent(formFields('form', { flag: 1, name: ['a', 'b'] }))).toBe(
    'cus.id=7&imgUrl=/a.png&imgUrl=/b.png&lines[0].qty=2&lines[1].qty=&flag=1&name=a&name=b',
  )
})

test('a form filled from its own record gives the same record, whatever stood in it', () => {
  const form = page(`<form>
    <input name="name"><input name="cus.id" type="hidden"><textarea name="note"></textarea>
    <input type="checkbox" name="days" value="1"><input type="checkbox" name="days" value="2" checked>
    <input type="checkbox" name="days" value="3">
    <input type="radio" name="kind" value="1"><input type="radio" name="kind" value="2" checked>
    <select name="state"><option>0</option><option>1</option></select>
  </form>`).querySelector('form')!
  // 2 is preselected in both `days` and `kind`, so filling must untick as well as tick. The
  // textarea turns CRLF into a plain newline, and `toJSON` restores it.
  const record = {
    name: '<b>',
    cus: { id: '7' },
    note: 'a\r\nb',
    days: ['1', '3'],
    kind: '1',
    state: '1',
  }
  fillFormData(record, form)
  expect(toJSON(form)).toEqual(record)
})

test('fields take codes as numbers, lose old ticks, and keep what the record does not say', () => {
  page(`<input name="zero" value="5"><input name="gone" value="stays"><input name="a.b.c" value="stays">
    <input type="checkbox" name="on" value="1"><input type="checkbox" name="off" value="1" checked>
    <input type="checkbox" name="flag" value="1"><input type="file" name="file">`)
  // 0 is a value and is set; null is not, and a null halfway along `a.b.c` ends the path without
  // an error. Browsers throw when a script puts a file name into a file input, so the call has to
  // get past `file`.
  fillFormData({ zero: 0, gone: null, a: { b: null }, on: 1, off: 0, flag: true, file: 'a.png' })
  const fields = [...document.querySelectorAll('input')]
  expect(fields.slice(0, 3).map((field) => field.value)).toEqual(['0', 'stays', 'stays'])
  expect(fields.slice(3, 6).map((field) => field.checked)).toEqual([true, false, true])
})

const hostile = '<img src=x onerror="window.hacked=1">'

test('a record is shown as text, its markup cleaned, its pictures from safe places only', async () => {
  page(`<p property="name"></p><p property="cus.name"></p><p property="note"></p><p property="count"></p>
    <p property="gone">old</p><p property="other">stays</p><div property="body" contentType="html"></div>
    <img property="photo"><img property="bad" src="data:,"><div property="photos" contentType="image">照片</div>`)
  const record = {
    name: hostile,
    cus: { name: hostile },
    note: 'a\r\nb',
    count: 0,
    gone: null,
    body: `<b>fett</b>${hostile}`,
    photo: 'https://example.com/1.png',
    bad: 'javascript:alert(1)',
    photos: '/upload/1.png,data:image/png;base64,AAAA',
  }
  fillNodeData(record)
  // The second pass must not add up: pictures from the first carry `data-filled` and are removed,
  // so `photos` ends with two and not four.
  fillNodeData(record)
  const find = (name: string) => document.querySelector<HTMLImageElement>(`[property="${name}"]`)!
  // null empties a display element, unlike a form field, while a name that the record lacks leaves
  // the old text.
  expect(
    ['name', 'cus.name', 'count', 'gone', 'other'].map((name) => find(name).textContent),
  ).toEqual([hostile, hostile, '0', '', 'stays'])
  expect(getComputedStyle(find('note')).whiteSpace).toBe('pre-line')
  expect(find('photo').src).toBe('https://example.com/1.png')
  expect(find('bad').hasAttribute('src')).toBe(false)
  const pictures = [...find('photos').querySelectorAll('img')].map((one) => one.getAttribute('src'))
  expect(pictures).toEqual([makeAjaxUrl('/upload/1.png'), 'data:image/png;base64,AAAA'])
  expect(find('photos').textContent).toBe('照片')
  // The cleaner is loaded on use.
  await vi.waitFor(() => expect(find('body').querySelector('b')).not.toBeNull(), 10_000)
  expect(find('body').innerHTML).not.toContain('onerror')
  expect(window).not.toHaveProperty('hacked')
})

test('an uploaded picture is part of its form until it is taken away', () => {
  page('<form><div id="imgBox"></div></form>')
  const form = document.querySelector('form')!
  addImage('/upload/1.png')
  addImage('/upload/2.png', 'imgBox', (mark) => mark.parentElement!.remove())
  expect(toJSON(form)).toEqual({ imgUrl: ['/upload/1.png', '/upload/2.png'] })
  document.querySelector<HTMLElement>('.btn-del-img')!.click()
  // With the second picture gone a single value is left, so `imgUrl` is a plain text again and no
  // list.
  expect(toJSON(form)).toEqual({ imgUrl: '/upload/1.png' })
})
