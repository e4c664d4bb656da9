// /upload/…: the store of pictures.
import { type Calls, ok, open, type Request, refuse } from './call'
import { Download } from './download'
import type { Site } from './site'

const kinds = /^image\/(gif|jpeg|bmp|png)$/

/** Keeps a picture and answers its address. */
function store(site: Site, origin: string, picture: Blob): string {
  const id = site.pictures.length
  site.pictures.push(picture)
  return `${origin}/upload/picture/${id}`
}

/** Keeps the picture that a request brings along and answers its address; nothing when it brings none. */
export function receivePicture({ params, site, origin }: Request): string | undefined {
  const file = params.file('file')
  return file && kinds.test(file.type) ? store(site, origin, file) : undefined
}

export const upload: Calls = {
  '/upload/uploadFile': (request) => {
    const imgurl = receivePicture(request)
    return imgurl ? { state: true, imgurl } : { state: false, message: '只能上传图片！' }
  },

  /** The server fetches the picture from WeChat, which keeps it under this id. */
  '/upload/saveWeixinPicture': ({ params, site, origin }) => {
    const picture = site.wechatMedia.get(params.text('mediaId'))
    return picture
      ? ok(undefined, { url: store(site, origin, picture) })
      : refuse('微信图片已过期！')
  },

  '/upload/removeFile': ({ params, site }) => {
    const id = Number(/\/upload\/picture\/(\d+)$/.exec(params.text('path'))?.[1] ?? -1)
    const stored = site.pictures[id] !== undefined
    site.pictures[id] = undefined
    return { state: stored, message: stored ? '' : '图片不存在！' }
  },

  '/upload/picture/:id': open(({ params, site }) => {
    const picture = site.pictures[params.number('id')]
    return picture && new Download(picture)
  }),
}
