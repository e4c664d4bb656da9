// Lines of a record that are entered: found out or chosen, then counted or priced.
export {
  type LineColumn,
  LineForm,
  numbered,
} from './lineForm'
