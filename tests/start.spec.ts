/*
 * Runs the same check in three shells, browser, wechat and handheld: a signed-in driver opens the
 * privacy page and sees its text.
 */
import { expect, type Shell, test } from './fixtures'

for (const shell of ['browser', 'wechat', 'handheld'] satisfies Shell[]) {
  test.describe(shell, () => {
    test.use({ shell })
    test('shows a signed-in user a page', async ({ open, client, signInAs }) => {
      await signInAs('driver')
      await open('privacy')
      await expect(client.getByRole('main')).toContainText('我们使用哪些信息')
    })
  })
}
