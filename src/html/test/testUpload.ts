// Tries the upload of pictures and shows what the server answers.
import { alert } from '#kit'
import { addImage, initWindowReady } from '#runtime'
import { initUploader } from '#runtime/services'

initWindowReady({
  plusReady() {
    initUploader({
      picker: 'uploadTile',
      server: '/upload/uploadFile',
      callback(url, answer) {
        alert(`data:${JSON.stringify(answer)}`)
        addImage(url)
      },
    })
  },
})
