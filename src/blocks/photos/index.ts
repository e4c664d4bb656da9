// Pictures of a record, shown or taken.
export { addPhotos, clearPhotos, photoRow, photos, takenPhotos } from './photos'
