/*
 * Plays through what happens to a form while others change the same record: it is loaded,
 * something is entered, and the record is loaded again. Each case passes through `unedited`,
 * `enter` and `renew` in that order, and both what the form then holds and what still counts as
 * entered are compared.
 */
import { expect, test } from 'vitest'
import { enter, renew, type Texts, unedited, valuesOf } from './edit'

const rules = {
  together: [['province', 'city']],
  // Merged item by item, where other fields keep the whole text entered here. From `a,b,c`, with
  // `a` removed here and `c` there, `b` is left; `theirs` keeps its place and `mine` goes last.
  isList: (name: string) => name === 'photos',
}

interface Case {
  stored: Texts
  entered: Texts
  /** What the server has when the record is loaded again. */
  now: Texts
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
    values: { price: '2', note: 'b' },
    typed: { note: 'b' },
  },
  'of what both have entered, this form’s holds': {
    stored: { price: '1', note: 'a' },
    entered: { price: '3', note: '' },
    now: { price: '2', note: 'b' },
    values: { price: '3', note: '' },
    typed: { price: '3', note: '' },
  },
  'others have entered the same': {
    stored: { price: '1' },
    entered: { price: '2' },
    now: { price: '2' },
    values: { price: '2' },
    typed: {},
  },
  'what stands there again isn’t entered': {
    stored: { price: '1' },
    entered: { price: '1', note: '' },
    now: { price: '1' },
    values: { price: '1' },
    typed: {},
  },
  'a city goes with its province': {
    stored: { province: 'Zhejiang', city: 'Hangzhou' },
    entered: { city: 'Ningbo' },
    now: { province: 'Jiangsu', city: 'Nanjing' },
    values: { province: 'Zhejiang', city: 'Ningbo' },
    typed: { province: 'Zhejiang', city: 'Ningbo' },
  },
  'lists take up what others have added and removed': {
    stored: { photos: 'a,b,c' },
    entered: { photos: 'b,c,mine' },
    now: { photos: 'a,b,theirs' },
    values: { photos: 'b,theirs,mine' },
    typed: { photos: 'b,theirs,mine' },
  },
  'a picture that was deleted stays so under an address that is signed anew': {
    stored: { photos: '/a.png?until=1,/b.png?until=1' },
    entered: { photos: '/b.png?until=1' },
    now: { photos: '/a.png?until=2,/b.png?until=2' },
    values: { photos: '/b.png?until=2' },
    typed: { photos: '/b.png?until=2' },
  },
}

// What is left of a case, `values` and `typed`, is compared as it is. `enter` needs the rules as
// well as `renew`: without them the province wouldn't be held with its city, and would turn into
// Jiangsu.
test.each(Object.entries(cases))('%s', (_, { stored, entered, now, ...expected }) => {
  const edit = renew(enter(unedited(stored), entered, rules), now, rules)
  expect({ values: valuesOf(edit), typed: edit.typed }).toEqual(expected)
})
