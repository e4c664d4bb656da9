/*
 * Checks that `copyText` falls back on `execCommand` when the clipboard refuses, and leaves no
 * textarea behind.
 */
import { expect, test, vi } from 'vitest'
import { copyText } from './clipboard'

test('a text that the clipboard refuses is copied by the page', async () => {
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('refused'))
  const copy = vi.spyOn(document, 'execCommand').mockImplementation(() => {
    expect((document.activeElement as HTMLTextAreaElement).value).toBe('GH-1')
    return true
  })
  expect(await copyText('GH-1')).toBe(true)
  expect(await copyText(0)).toBe(false)
  // The call with 0 gives false without reaching `execCommand`, so the count stays at 1.
  expect(copy).toHaveBeenCalledTimes(1)
  expect(document.querySelector('textarea')).toBeNull()
  write.mockRestore()
  copy.mockRestore()
})
