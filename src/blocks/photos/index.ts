// Pictures of a record, shown or taken.
export { addPhotos, photoRow, photos, takenPhotos } from './photos'
