import { expect, type Shell, test } from './fixtures'

for (const shell of ['browser', 'wechat', 'handheld'] satisfies Shell[]) {
  test.describe(shell, () => {
    test.use({ shell })
    test('shows a signed-in user the page for what is not built yet', async ({
      open,
      client,
      signInAs,
    }) => {
      await signInAs('driver')
      await open('coming')
      await expect(client.getByRole('main')).toContainText('这个功能还在准备中')
    })
  })
}
