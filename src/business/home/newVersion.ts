// A file of its own, to be loaded on use.
export { checkNewVersion } from '#runtime/files'
