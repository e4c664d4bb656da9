// What the forms for new supply orders share: how far the matter has come, the products to choose from, the contact.
export { chooseTemplates } from './chooseTemplates'
export { contactFields, orderHead } from './fields'
export { columnsOf, faultIn, type OrderLine } from './lines'
