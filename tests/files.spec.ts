// Files between user and server: photos, documents, downloads, and positions on the map.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, type Shell, test } from './fixtures'
import { answer, upload } from './steps'

/** Large photos and documents take a busy machine a while. */
const patiently = { timeout: 20_000 }
// Triples the time limit of each test in the file, since a single test may wait up to 20 seconds
// several times over.
test.slow()

/** A photo as phones take them: 3000 × 2000 pixels, red at the left, with the note to turn it to the right. */
async function phonePhoto(page: Page) {
  // Drawn inside the page, where a canvas exists, and brought back as base64 text, because
  // `evaluate` hands over only values that can be serialised. What stands before the comma of the
  // data URL is cut off.
  const picture = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 3000, height: 2000 })
    const pen = canvas.getContext('2d')!
    pen.fillStyle = 'blue'
    pen.fillRect(0, 0, 3000, 2000)
    pen.fillStyle = 'red'
    pen.fillRect(0, 0, 1500, 2000)
    return canvas.toDataURL('image/jpeg', 0.95).split(',')[1]!
  })
  const jpeg = Buffer.from(picture, 'base64')
  const turned = '4d4d002a00000008000101120003000000010006000000000000'
  const note = Buffer.concat([Buffer.from('Exif\0\0'), Buffer.from(turned, 'hex')])
  // The length counts its own two bytes but not the marker before them: 6 + 26 bytes of note + 2 =
  // 34. Its high byte is fixed at 0, so a note of more than 253 bytes would need another way to
  // write it.
  const head = Buffer.from([0xff, 0xe1, 0, note.length + 2])
  // The note has to follow the two bytes that start every JPEG and precede the rest, or readers
  // wouldn't find it.
  const buffer = Buffer.concat([jpeg.subarray(0, 2), head, note, jpeg.subarray(2)])
  return { name: 'photo.jpg', mimeType: 'image/jpeg', buffer }
}

test('a photo arrives small and upright, also when the first try breaks off', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  await signInAs('driver')
  await open('test/testUpload')
  const photo = await phonePhoto(page)

  // The broken connection ends up in the console, which would fail the test once it is over.
  // Either wording is accepted.
  expectError(/ERR_(EMPTY_RESPONSE|CONNECTION_RESET)/)
  await sandbox.breakdown({ kind: 'offline', path: 'uploadFile' })
  await upload(page, '上传', photo)
  await expect(page.getByRole('alertdialog')).toContainText('网络错误', patiently)
  await sandbox.mend()
  await answer(page)
  await expect(page.locator('#dlgProgress')).toBeHidden()

  await upload(page, '上传', photo)
  await expect(page.getByRole('alertdialog')).toContainText('"state":true', patiently)
  // `decode` is awaited first: a picture that is still loading would have no size and leave the
  // canvas blank.
  const stored = await page.locator('#imgBox img').evaluate(async (picture: HTMLImageElement) => {
    await picture.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: 1, height: 2 })
    const pen = canvas.getContext('2d')!
    // Squeezed into one pixel above another, the upper one stands for the whole upper half. The
    // red left half comes to lie there only if the photo was turned to the right; the limits for
    // red and blue leave room for the losses of JPEG.
    pen.drawImage(picture, 0, 0, 1, 2)
    const [red = 0, , blue = 0] = pen.getImageData(0, 0, 1, 1).data
    return { size: [picture.naturalWidth, picture.naturalHeight], redOnTop: red > 200 && blue < 50 }
  })
  // Turned, the photo measures 2000 × 3000; brought down to a height of 800, its width is 2000 ×
  // 800 / 3000, rounded to 533.
  expect(stored).toEqual({ size: [533, 800], redOnTop: true })
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })
  test('photos go through WeChat, the last one first, also after a refused ticket', async ({
    page,
    open,
    signInAs,
    sandbox,
  }) => {
    await signInAs('driver')
    // Set before the screen opens, because the ticket is asked for while it loads.
    await sandbox.fault({ kind: 'refuse', path: 'loadJsapi', message: '公众号忙' })
    await open('test/testUpload')
    await expect(page.getByText('公众号忙')).toBeVisible()
    const photo = await phonePhoto(page)
    await upload(page, '上传', [photo, { ...photo, buffer: readFileSync(codePicture) }])
    await expect(page.locator('#imgBox img')).toHaveCount(2)
    // Polled, as a picture has a width of 0 until it is loaded. The phone photo, 2000 wide once
    // turned, was handed over first and must stand last.
    await expect
      .poll(() =>
        page
          .locator('#imgBox img')
          .evaluateAll((pictures) => pictures.map((one) => (one as HTMLImageElement).naturalWidth)),
      )
      .toEqual([expect.any(Number), 2000])
  })
})

const codePicture = join(import.meta.dirname, 'files/code.png')

test('a code is read from a picture', async ({ page, open }) => {
  await open('test/testqrcode')
  await upload(page, '识别本地', codePicture)
  await expect(page.getByRole('status')).toContainText('PK20240001')
})

test('the viewer shows a long document, enlarges it step by step and tells failures', async ({
  page,
  open,
  signInAs,
  expectError,
}) => {
  await signInAs('owner')
  await open('pdfjs/view/viewpdf', { file: '/company/contractInfo/viewPdf/50' })
  const sheet = page.locator('.document-page')
  const widthOfFirst = () => sheet.first().evaluate((element) => element.clientWidth)
  await expect(sheet.first().locator('canvas')).toBeVisible(patiently)
  expect(await sheet.count()).toBeGreaterThan(45)

  await page.getByRole('button', { name: '缩小' }).click()
  expect(await widthOfFirst()).toBe(390)
  const enlarge = page.getByRole('button', { name: '放大' })
  // Click and measurement are repeated as a pair: each failed round enlarges once more, until the
  // width is exactly 390 × 1.8 = 702.
  await expect(async () => {
    await enlarge.click()
    expect(await widthOfFirst()).toBe(390 * 1.8)
  }).toPass()
  // Drawn for every pixel of the screen, however large the page is.
  await expect
    .poll(() =>
      sheet
        .first()
        .locator('canvas')
        .evaluate((canvas: HTMLCanvasElement) => canvas.width / canvas.clientWidth),
    )
    .toBeCloseTo(await page.evaluate(() => devicePixelRatio))

  expectError('404')
  await open('pdfjs/view/viewpdf', { file: '/company/contractInfo/viewPdf/0' })
  await expect(page.getByRole('main')).toContainText('获取合同信息出错 404')
  // With two slashes at the start, a browser would take this for another host, although it begins
  // like a path of our own.
  await open('pdfjs/view/viewpdf', { file: '//example.com/contract.pdf' })
  await expect(page.getByRole('main')).toContainText('获取合同信息出错')
})

test('one more try brings what a document lacked, also once its worker broke off', async ({
  page,
  open,
  signInAs,
  expectError,
}) => {
  expectError('ERR_FAILED')
  await signInAs('owner')
  const tryAgain = async () => {
    // The patient click also waits for the failure itself, since the button has to appear first.
    await page.getByRole('button', { name: '重试' }).click(patiently)
    await expect(page.locator('canvas').first()).toBeVisible(patiently)
  }
  // Each round withholds one thing that the viewer needs: the document, its worker, the character
  // maps. The first pattern doesn't catch the address of the screen, where the slashes of `file`
  // are encoded as %2F.
  for (const part of [/viewPdf\/1/, /assets\/worker-/, /\.bcmap/]) {
    // Aborts a single request, so that the next try gets through.
    await page.route(part, (route) => route.abort(), { times: 1 })
    await open('pdfjs/view/viewpdf', { file: '/company/contractInfo/viewPdf/1' })
    await tryAgain()
  }
  // Thrown from a timer, the error is uncaught and hits the worker itself; thrown directly, it
  // would only reject this `evaluate`.
  await page.workers()[0]!.evaluate(() => {
    setTimeout(() => {
      throw new Error('out of memory')
    })
  })
  await tryAgain()
})

test('a link to the viewer changes nothing in the name of whoever opens it', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('owner')
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  const file = '/washing/workOrderInfo/ajax/updateState?orderId=1&state=3'
  // The second address begins like a contract, but its three steps up cancel `company`,
  // `contractInfo` and `viewPdf`, which leads to the first one again.
  for (const hidden of [file, `/company/contractInfo/viewPdf/../../..${file}`]) {
    await open('pdfjs/view/viewpdf', { file: hidden })
    await expect(page.getByRole('main')).toContainText('获取合同信息出错')
    await page.getByRole('button', { name: '下载' }).click()
  }
  // Only the path is compared: the viewer's own address carries the same word in its query.
  expect(asked.filter((url) => new URL(url).pathname.includes('updateState'))).toEqual([])
})

test('a document that can’t be had is refused in a window of its own', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('owner')
  await open('pdfjs/view/viewpdf', { file: '/company/contractInfo/viewPdf/1' })
  await expect(page.locator('canvas').first()).toBeVisible(patiently)
  // Set only after the document is drawn, so that the refusal meets the download and not the
  // viewer.
  await sandbox.fault({ kind: 'refuse', path: 'viewPdf', message: '合同已撤回' })
  // Listened for before the click, or a window that opens quickly would be missed.
  const beside = page.waitForEvent('popup')
  await page.getByRole('button', { name: '下载' }).click()
  await expect((await beside).getByText('合同已撤回')).toBeVisible()
})

for (const shell of ['browser', 'wechat'] satisfies Shell[]) {
  test.describe(shell, () => {
    test.use({ shell })
    test('a batch of codes is made once, by its address alone', async ({
      page,
      context,
      open,
      signInAs,
    }) => {
      const asked: string[][] = []
      // Listens on the context rather than the page, so a request from another window would count
      // too.
      context.on('request', (request) => {
        if (request.url().includes('generateSysQrCodes')) asked.push(Object.keys(request.headers()))
      })
      await signInAs('storekeeper')
      await open('sys/sysQrCode/bindSysQrCode')
      await page.getByRole('button', { name: '申请编码' }).click()
      await page.locator('#qty').fill('3')
      const file = page.waitForEvent('download')
      // The second click must not make a second batch; the count of requests below shows it.
      await page.getByRole('button', { name: '确定' }).dblclick()
      expect((await file).suggestedFilename()).toBe('二维码.xlsx')
      // The page stays, and can be used again.
      await page.getByRole('button', { name: '关闭' }).click()
      expect(asked).toHaveLength(1)
      // Each header of our own would have the browser ask another server for permission first.
      expect(asked[0]).not.toContain('token')
      // Playwright gives the names of headers in lower case, so they are compared that way.
      expect(asked[0]).not.toContain('traceid')
    })
  })
}

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('a document is stored under its kind and opened, a refusal only read', async ({
    page,
    open,
    signInAs,
    client,
    sandbox,
  }) => {
    await signInAs('owner')
    await open('pdfjs/view/viewpdf', { file: '/company/contractInfo/viewPdf/1' })
    await expect(client.locator('canvas').first()).toBeVisible(patiently)
    await sandbox.fault({ kind: 'refuse', path: 'viewPdf', message: '合同已撤回' })
    await client.getByRole('button', { name: '下载' }).click()
    await answer(client, '合同已撤回')
    await client.getByRole('button', { name: '下载' }).click()
    // Looked for in the page, since `client` sees only the inside of the front window.
    await expect(page.getByRole('dialog', { name: '_doc/washing/1.pdf' })).toBeVisible()
  })

  test('a scanned code reaches the screen that asked for it', async ({ page, open, client }) => {
    await open('privacy')
    // Kept before the scanner opens: from then on `client` means the scanner's window, while the
    // code has to arrive in this one.
    const screen = page.mainFrame().childFrames()[0]!
    await screen.evaluate(() => {
      const { appRuntime } = window as unknown as {
        appRuntime: { windows: { open(id: string, url: string): void } }
      }
      // Puts all that it is given into the title, joined by commas, so that one text shows the
      // number, order and content of the values.
      Object.assign(window, { scaned: (...code: string[]) => (document.title = code.join()) })
      appRuntime.windows.open('scan', '/html/common/barcode_scan.html')
    })
    await client.getByRole('textbox').fill('PK1')
    await client.getByRole('textbox').press('Enter')
    await expect.poll(() => screen.title()).toBe('QRCode,PK1,_doc/barcode/scan.jpg')
  })
})

test('the screen that asked for a scan says why there is none', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/confirmSendWorkOrder')
  await page.locator('#btnScan').click()
  await answer(page, '无法使用摄像头')
  await expect(page.locator('iframe')).toHaveCount(0)
})

test('OK gives the position that the mark shows', async ({ page, context, open }) => {
  // Asks the screen as its OK button's dialog would. `closeDlg` does nothing, so the map stays and
  // can be asked again.
  const picked = () =>
    page.evaluate(() => {
      const { getReturnData } = window as unknown as { getReturnData(dialog: object): string }
      return getReturnData({ closeDlg() {} })
    })
  const middle = async () => {
    const box = (await page.locator('.map-view').boundingBox())!
    return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
  }

  await context.clearPermissions()
  await open('plug-in/getGps')
  await expect(page.locator('canvas')).toBeVisible()
  expect(await picked()).toBe('')

  await open('plug-in/getGps', { gps: '120.1,30.25' })
  expect(await picked()).toBe('120.1,30.25')
  await expect(page.locator('canvas')).toBeVisible()
  const { x, y } = await middle()
  await page.mouse.move(x, y)
  await page.mouse.down()
  // Pulling the map 50 pixels to the left brings a place further east to the middle: the longitude
  // grows, the latitude stays. The move is split into steps so that the map sees a drag.
  await page.mouse.move(x - 50, y, { steps: 3 })
  await page.mouse.up()
  const [longitude, latitude] = (await picked()).split(',').map(Number)
  expect(longitude).toBeGreaterThan(120.1)
  expect(latitude).toBeCloseTo(30.25, 6)

  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ longitude: 120.5, latitude: 30.5 })
  await open('plug-in/getGps')
  await expect.poll(picked).toBe('120.5,30.5')
  // The answer for the first words is still on its way when others are asked for.
  await page.getByRole('searchbox').evaluate((field: HTMLInputElement) => {
    // Both searches are sent without a pause, so no answer can be handled between them.
    for (const words of ['银行', '酒店']) {
      field.value = words
      field.form!.requestSubmit()
    }
  })
  await expect.poll(picked).not.toBe('120.5,30.5')
  const first = await picked()
  await page.getByRole('button', { name: /^3\. / }).click()
  expect(await picked()).not.toBe(first)
  // The mark of the tapped place lies beneath the one in the middle.
  const marks = await page.getByTitle('mark').evaluateAll((all) =>
    all.map((mark) => {
      const box = mark.getBoundingClientRect()
      return [box.x + box.width / 2, box.y + box.height / 2]
    }),
  )
  const here = await middle()
  // Measures from the centre of each mark to the middle of the map and takes the nearest. Without
  // marks the minimum is Infinity, and the test fails.
  expect(
    Math.min(...marks.map(([a = 0, b = 0]) => Math.hypot(a - here.x, b - here.y))),
  ).toBeLessThan(2)
})
