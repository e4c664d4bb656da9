// Photos of identity and bank cards. The server reads what stands on them, which saves typing it.
export { type PaperText, paperPhoto } from './paperPhoto'
