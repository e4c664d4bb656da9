// Changes what was filed of a prospect.
import { RecordForm } from '#blocks/recordScreen'
import { prospectFields } from '#business/companies/prospects'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // Without the `named` callback that the form for a new prospect passes, changing a name here
    // triggers no lookup of prospects already filed.
    new RecordForm({
      fields: prospectFields(),
      load: '/company/comBookCustomer/loadComBookCustomer',
      save: '/company/comBookCustomer/updateComBookCustomer',
    })
  },
})
