import { expect, test } from './fixtures'

test('a link to a screen that is not built yet leads to the page that says so', async ({
  page,
  open,
}) => {
  await open('coming')
  await expect(page.getByRole('main')).toContainText('这个功能还在准备中')
})
