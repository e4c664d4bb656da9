/*
 * Checks that damaged stored text reads as an empty record, that a save leaves no older cookie to
 * be read, and that signing out spares what the device keeps.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { keepOnDevice, keptOnDevice } from './device'
import { getLoginInfo, removeLoginInfo, saveLoginInfo } from './loginInfo'

afterEach(removeLoginInfo)

test.each(['undefined', '{"token":"cut o', '[]', 'null', ''])('%j reads as no record', (text) => {
  localStorage.setItem('loginInfo', text)
  expect(getLoginInfo()).toEqual({})
})

test('in WeChat a record too long for a cookie is read from the window, not from an older cookie', () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MicroMessenger/8')
  saveLoginInfo({ comName: '净澜' })
  // With the window's copy gone, only the cookie can still give the record.
  sessionStorage.clear()
  expect(getLoginInfo()).toEqual({ comName: '净澜' })
  // 600 characters of nine each once encoded make 5400, too many for a 4 KB cookie.
  const long = { comName: '白鹭', deviceNames: '读写器'.repeat(200) }
  saveLoginInfo(long)
  expect(getLoginInfo()).toEqual(long)
})

test('what concerns the device outlives a login, and what belongs to the user doesn’t', () => {
  keepOnDevice('paid', [7])
  localStorage.setItem('menus', 'mine')
  removeLoginInfo()
  expect(keptOnDevice('paid')).toEqual([7])
  expect(localStorage.getItem('menus')).toBeNull()
  localStorage.clear()
})
