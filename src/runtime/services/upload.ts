// Pictures from the user to the server: through WeChat, from the installed app's camera and album,
// or from a browser's file choice.
import { appRuntime, askWeixin, type Position } from '#host'
import { actionSheet, alert, showProgress } from '#kit'
import {
  type Answer,
  addImage,
  ajax,
  isCode,
  isRepeated,
  isWeiXin,
  networkError,
  partIfThere,
  requestQuietly,
  t,
} from '#runtime'
import { tellPosition } from './position'
import { initWeixin } from './weixin'

export interface UploaderOptions {
  /** The upload button or its id; without it only the position is asked for. */
  picker?: string | HTMLElement
  /** Several pictures at a time. */
  multiple?: boolean
  /** Where the pictures go, other than to the usual store; WeChat's pictures have a store of their own. */
  server?: string
  /**
   * In WeChat, too, pictures go there as files. WeChat's own way leads to another store, which answers an address and
   * nothing else, and takes nothing along.
   */
  asFile?: boolean
  /** Sent with each picture. */
  formData?: Record<string, string | number>
  /** Also tells where the device is; see `tellPosition`. */
  isGetGps?: boolean
  gpsCallback?: (position: Partial<Position>) => void
  /** Gets the stored picture's address; by default the picture appears in the button's image box. */
  callback?: (url: string, answer: Answer) => void
}

/** One way to come by pictures and to store them. */
interface Road<Picture> {
  choose(): Promise<Picture[]>
  /** The server's answer; nothing when the picture didn't get there and the user has been told. */
  store(picture: Picture, onProgress: (fraction: number) => void): Promise<Answer | undefined>
}

const uploaders = new WeakSet<HTMLElement>()

/** Makes a button upload pictures; once is enough for as long as the screen is open. */
export function initUploader(options: UploaderOptions): void {
  const { picker } = options
  const button = typeof picker === 'string' ? document.getElementById(picker) : picker
  if (button && uploaders.has(button)) return
  // An ordinary browser only has an empty position, which goes with a button or not at all.
  if (options.isGetGps && (button || isWeiXin() || appRuntime())) tellPosition(options.gpsCallback)
  if (!button) return
  if (isWeiXin() && !options.asFile) {
    // Early, so that a tap finds it ready.
    initWeixin()
    connect(button, options, weixinRoad)
  } else {
    connect(button, options, fileRoad(options, appRuntime() ? takeOrPick : pickPictures))
  }
}

function connect<Picture>(
  button: HTMLElement,
  options: UploaderOptions,
  road: Road<Picture>,
): void {
  uploaders.add(button)
  const box = button.id.replace('Picker', 'ImgBox')
  button.addEventListener('click', async () => {
    const pictures = await road.choose().catch((error): Picture[] => {
      alert(String(error?.errMsg ?? error?.message ?? error))
      return []
    })
    for (const [index, picture] of pictures.entries()) {
      const which = pictures.length > 1 ? ` ${index + 1}/${pictures.length}` : ''
      const text = t('common.txtUploading', '正在上传图片') + which
      const upload = road.store(picture, (fraction) =>
        showProgress(upload, `${text} ${Math.round(fraction * 100)}%`),
      )
      const answer = await showProgress(upload, text)
      if (!answer) return
      // Each store has its own name for it.
      const url = answer.imgurl ?? answer.imgUrl ?? answer.url
      if (!isStored(answer) || !url) {
        // Of a picture whose address got lost "saved already" is no help.
        const told = isRepeated(answer) ? '' : answer.message
        alert(told || t('common.msgUploadFailed', '上传图片失败，请重试'))
      } else if (options.callback) options.callback(url, answer)
      else addImage(url, box)
    }
  })
}

/** Uploads answer `state` true, other calls 0. */
const isStored = ({ state }: Answer): boolean =>
  String(state) === 'true' || (String(state) !== 'false' && isCode(state, 0))

/**
 * Has the server delete a picture that nothing shows any more. Whether it does is nothing to the user, who has taken it off
 * already: were it to stay until the server agrees, a lost answer would leave it there for good.
 */
export function removePicture(path: string): void {
  requestQuietly('/upload/removeFile', { path })
}

const weixinRoad: Road<string> = {
  async choose() {
    const weixin = await initWeixin()
    const chosen = weixin && (await askWeixin<{ localIds: string[] }>(weixin.chooseImage))
    return chosen?.localIds.reverse() ?? []
  },

  async store(localId) {
    const weixin = await initWeixin()
    if (!weixin) return undefined
    let mediaId: string | undefined
    try {
      const uploaded = await askWeixin<{ serverId: string }>(weixin.uploadImage, {
        localId,
        isShowProgressTips: 1,
      })
      mediaId = uploaded?.serverId
    } catch (error) {
      const failed = t('common.msgWeixinUploadFailed', '上传图片失败，请重试:')
      alert(failed + JSON.stringify(error))
    }
    if (!mediaId) return undefined
    return ajax({
      url: '/upload/saveWeixinPicture',
      data: { mediaId },
      error: (request) =>
        alert(
          t('common.msgUploadError', '上传图片出错:') +
            (request.status >= 400 && request.statusText ? request.statusText : networkError()),
        ),
    })
  },
}

/** Pictures that the page holds as files. */
const fileRoad = (options: UploaderOptions, choose: (multiple: boolean) => Promise<File[]>) => ({
  choose: () => choose(Boolean(options.multiple)),

  async store(picture: File, onProgress: (fraction: number) => void) {
    // Without a signal it goes up as it is: a page loaded anew would lose it.
    const part = await partIfThere(() => import('./smallPicture'))
    const file = part ? await part.smallPicture(picture).catch(() => undefined) : picture
    if (!file) {
      const message = t('common.msgPictureUnreadable', '无法读取此图片：') + picture.name
      return { state: -1, message, data: undefined }
    }
    const form = new FormData()
    for (const [name, value] of Object.entries(options.formData ?? {})) {
      form.append(name, String(value))
    }
    form.append('file', file, file.name)
    return ajax({
      url: options.server || '/upload/uploadFile',
      type: 'post',
      data: form,
      onUpload: onProgress,
    })
  },
})

/** Pictures from the album, or from a browser's file choice. */
export async function pickPictures(multiple = false): Promise<File[]> {
  const app = appRuntime()
  if (app) return readPictures(await app.pictures.pick({ multiple }))
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.multiple = multiple
  // Outside the page nothing holds the field: the browser may forget it, and what is chosen, while the user chooses.
  input.hidden = true
  document.body.append(input)
  return new Promise((resolve) => {
    const answer = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = answer
    input.oncancel = answer
    input.click()
  })
}

async function takeOrPick(multiple: boolean): Promise<File[]> {
  const from = await actionSheet(
    [
      { value: 'camera', text: t('common.btnImage', '拍照') },
      { value: 'album', text: t('common.btnAlbum', '从相册选择') },
    ],
    { title: t('upload.pageTitle', '上传图片') },
  )
  if (from === 'album') return pickPictures(multiple)
  const taken = from && (await appRuntime()!.pictures.take())
  return taken ? readPictures([taken]) : []
}

/** The app's files as the page's own. */
const readPictures = (names: string[]): Promise<File[]> =>
  Promise.all(
    names.map(async (name) => {
      const picture = await appRuntime()!.files.read(name)
      return new File([picture], name.split('/').pop()!, { type: picture.type || 'image/jpeg' })
    }),
  )
