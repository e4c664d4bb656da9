/*
 * Checks the two ways a page is shared: the link built for an inviter, and the card sent through
 * the installed app. The second test puts a fake share service on `window.appRuntime`, then goes
 * from the share button through the choice of scene to the success message.
 */
import { expect, test, vi } from 'vitest'
import type { AppRuntime, ShareCard } from '#host'
import { inviteLink } from '#runtime/services'
import { initShare } from './share'

// In the second case the new stfid=7 replaces stfid=3, cusId=5 stays behind it, and `_`, `code`
// and the hash are dropped.
test.each([
  ['/html/invite.html', 'stfid=7&comid=101', '/html/invite.html?stfid=7&comid=101'],
  // Opened from somebody else's invitation, and in WeChat after its sign-in.
  [
    '/html/invite.html?_=1&stfid=3&cusId=5&code=x#top',
    'stfid=7',
    '/html/invite.html?stfid=7&cusId=5',
  ],
])('%s is shared with %s', (address, inviter, link) => {
  expect(inviteLink(address, inviter)).toBe(location.origin + link)
})

test('a card goes to WeChat after its permission', async () => {
  const sent: ShareCard[] = []
  const authorize = vi.fn(async () => {})
  // With `authenticated` false, `share` has to call `authorize` before it sends.
  const service = { id: 'weixin', description: '微信', authenticated: false, authorize }
  const send = async (card: ShareCard) => void sent.push(card)
  window.appRuntime = {
    share: { services: async () => [{ ...service, send }] },
  } as unknown as AppRuntime
  document.title = '邀请同事'
  document.body.innerHTML = '<button id="btnShare"></button>'

  const url = 'https://example.com/html/invite.html?stfid=7'
  initShare({ picker: 'btnShare', url, weixin: { content: '' } })
  // The button gets its listener only once `services()` has answered, so an earlier click does
  // nothing and is repeated until the choices appear.
  await vi.waitUntil(async () => {
    document.getElementById('btnShare')!.click()
    return document.querySelector('.choice')
  })
  const timeline = [...document.querySelectorAll<HTMLElement>('.choice')].find(
    (choice) => choice.textContent?.trim() === '朋友圈',
  )
  timeline!.click()
  await vi.waitUntil(() => document.body.textContent?.includes('分享到"微信"成功！'))

  expect(authorize).toHaveBeenCalledOnce()
  expect(sent).toEqual([
    expect.objectContaining({ url, title: '邀请同事', scene: 'WXSceneTimeline' }),
  ])
  delete window.appRuntime
})
