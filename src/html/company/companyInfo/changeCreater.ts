// The founder hands the company to somebody else of its staff.
import { picked, RecordForm } from '#blocks/recordScreen'
import { initWindowReady, t } from '#runtime'

interface Handover {
  newCreaterStaffId: number
  cname: string
}

initWindowReady({
  plusReady() {
    // The type is written out because the options refer to `form` inside its own initialiser,
    // where TypeScript can't infer it.
    const form: RecordForm<Handover> = new RecordForm<Handover>({
      fields: [
        picked('newCreaterStaffId', t('changeCreater.lblNewCreater'), {
          from: 'staff',
          shows: 'cname',
          params: () => ({ excludeSelf: 1 }),
          hint: t('changeCreater.btnGetNewCreater'),
        }),
      ],
      question: t('changeCreater.msgConfirmSave'),
      // A function, since `form` has no value until the constructor has returned.
      about: () => form.values.cname,
      save: '/company/companyInfo/ajax/saveChangeCreater',
      // Blanks the name in what is sent: the id alone says who takes over.
      more: () => ({ cname: undefined }),
      savedText: '',
      stores: 'change',
    })
  },
})
