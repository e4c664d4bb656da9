import { expect, test } from 'vitest'
import { acceptNews, enter, hear, newsIn, renew, type Texts, unedited, valuesOf } from './edit'

const rules = {
  together: [['province', 'city']],
  isList: (name: string) => name === 'photos',
}

interface Case {
  stored: Texts
  entered: Texts
  /** What the server has when the record is loaded again. */
  now: Texts
  /** What went out without an answer. */
  sent?: Texts
  /** What is to be told before a save. */
  news: string[]
  /** What the form holds then. */
  values: Texts
  /** What of it would be lost. */
  typed: Texts
}

const cases: Record<string, Case> = {
  'what nobody has touched here is as others have set it': {
    stored: { price: '1', note: 'a' },
    entered: { note: 'b' },
    now: { price: '2', note: 'a' },
    news: ['price'],
    values: { price: '2', note: 'b' },
    typed: { note: 'b' },
  },
  'what others have changed as well is told, and stays as entered': {
    stored: { price: '1' },
    entered: { price: '3' },
    now: { price: '2' },
    news: ['price'],
    values: { price: '3' },
    typed: { price: '3' },
  },
  'others have entered the same': {
    stored: { price: '1' },
    entered: { price: '2' },
    now: { price: '2' },
    news: [],
    values: { price: '2' },
    typed: {},
  },
  'an emptied field isn’t an untouched one': {
    stored: { note: 'a' },
    entered: { note: '' },
    now: { note: 'b' },
    news: ['note'],
    values: { note: '' },
    typed: { note: '' },
  },
  'others have emptied it': {
    stored: { note: 'a' },
    entered: {},
    now: {},
    news: ['note'],
    values: {},
    typed: {},
  },
  'what stands there again isn’t entered': {
    stored: { price: '1' },
    entered: { price: '1', note: '' },
    now: { price: '1' },
    news: [],
    values: { price: '1' },
    typed: {},
  },
  'what was sent from here is no news, though something else is entered by now': {
    stored: { price: '1' },
    entered: { price: '3' },
    sent: { price: '2' },
    now: { price: '2' },
    news: [],
    values: { price: '3' },
    typed: { price: '3' },
  },
  'what was sent is no news in the server’s way to write numbers': {
    stored: { price: '1', fee: '20' },
    entered: { price: '3000.50', note: 'b' },
    sent: { price: '3000.50' },
    now: { price: '3000.5', fee: '20.00' },
    news: [],
    values: { price: '3000.50', fee: '20.00', note: 'b' },
    typed: { price: '3000.50', note: 'b' },
  },
  'what stood there before it was sent is entered again': {
    stored: { price: '1' },
    entered: { price: '1' },
    sent: { price: '2' },
    now: { price: '2' },
    news: [],
    values: { price: '1' },
    typed: { price: '1' },
  },
  'a city goes with its province': {
    stored: { province: 'Zhejiang', city: 'Hangzhou' },
    entered: { city: 'Ningbo' },
    now: { province: 'Jiangsu', city: 'Nanjing' },
    news: ['province', 'city'],
    values: { province: 'Zhejiang', city: 'Ningbo' },
    typed: { province: 'Zhejiang', city: 'Ningbo' },
  },
  'a picture whose address is signed anew is no news': {
    stored: { photos: '/a.png?until=1,/b.png' },
    entered: {},
    now: { photos: '/a.png?until=2,/b.png' },
    news: [],
    values: { photos: '/a.png?until=2,/b.png' },
    typed: {},
  },
  'lists take up what others have added': {
    stored: { photos: 'a,b' },
    entered: { photos: 'b,mine' },
    now: { photos: 'a,b,theirs' },
    news: ['photos'],
    values: { photos: 'b,theirs,mine' },
    typed: { photos: 'b,theirs,mine' },
  },
  'a picture that was deleted after it was sent doesn’t come back': {
    stored: { photos: 'a' },
    entered: { photos: 'a' },
    sent: { photos: 'a,wrong' },
    now: { photos: 'a,wrong,theirs' },
    news: ['photos'],
    values: { photos: 'a,theirs' },
    typed: { photos: 'a,theirs' },
  },
  'a picture that was sent and isn’t stored stays': {
    stored: { photos: 'a' },
    entered: { photos: 'a,mine' },
    sent: { photos: 'a,mine' },
    now: { photos: 'a' },
    news: [],
    values: { photos: 'a,mine' },
    typed: { photos: 'a,mine' },
  },
  'what was taken off a list at a try is put on it again': {
    stored: { photos: 'a,b' },
    entered: { photos: 'a,b' },
    sent: { photos: 'b,wrong' },
    now: { photos: 'b,wrong' },
    news: [],
    values: { photos: 'b,a' },
    typed: { photos: 'b,a' },
  },
  'a list that was sent is no news in the server’s order': {
    stored: { photos: 'a' },
    entered: { photos: 'c,b' },
    sent: { photos: 'c,b' },
    now: { photos: 'b,c' },
    news: [],
    values: { photos: 'b,c' },
    typed: { photos: 'b,c' },
  },
  'a picture that was deleted stays so under an address that is signed anew': {
    stored: { photos: '/a.png?until=1,/b.png?until=1' },
    entered: { photos: '/b.png?until=1' },
    now: { photos: '/a.png?until=2,/b.png?until=2' },
    news: [],
    values: { photos: '/b.png?until=2' },
    typed: { photos: '/b.png?until=2' },
  },
}

test.each(Object.entries(cases))('%s', (_, { stored, entered, now, sent = {}, ...expected }) => {
  const edit = enter(hear(enter(unedited(stored), sent, rules), 'sent'), entered, rules)
  expect(newsIn(edit, now, rules)).toEqual(expected.news)
  // A page that is loaded again hasn't told anybody yet.
  const renewed = renew(edit, now, rules)
  const hasUnseen = expected.news.some((name) => name in entered && name !== 'photos')
  expect(newsIn(renewed, now, rules).length > 0).toBe(hasUnseen)
  const told = acceptNews(renewed, now, rules)
  expect(newsIn(told, now, rules)).toEqual([])
  expect(valuesOf(told)).toEqual(expected.values)
  expect(told.typed).toEqual(expected.typed)
})

test('what the server has refused was never there: a colleague’s change is news, and nothing is left to lose', () => {
  const stored = { state: 'signed', note: '' }
  const sent = hear(enter(unedited(stored), { state: 'ended' }), 'sent')
  const refused = hear(enter(sent, { state: 'signed' }), 'refused')
  expect(refused.typed).toEqual({})
  expect(valuesOf(acceptNews(refused, { state: 'ended' }))).toEqual({ state: 'ended' })
  // An earlier try that got no answer may be stored all the same.
  const twice = hear(hear(enter(sent, { state: 'paused' }), 'sent'), 'refused')
  expect(newsIn(twice, { state: 'ended' })).toEqual([])
  expect(enter(twice, stored).typed).toEqual({ state: 'signed' })
})
