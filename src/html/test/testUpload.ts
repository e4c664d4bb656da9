// Tries the upload of pictures and shows what the server answers.
import { alert } from '#kit'
import { addImage, initUploader, initWindowReady, makeAjaxUrl } from '#runtime'

initWindowReady({
  plusReady() {
    initUploader({
      picker: 'uploadTile',
      server: makeAjaxUrl('/upload/uploadFile'),
      callback(url, answer) {
        alert(`data:${JSON.stringify(answer)}`)
        addImage(url)
      },
    })
  },
})
