// A notice about one washing company, for its customers when they are to have it.
import { pickInto } from '#blocks/form'
import { advice, chosen, lines, picked, RecordForm, toggle } from '#blocks/recordScreen'
import { initWindowReady, isCode, t } from '#runtime'

interface Notice {
  comId: string
  comName: string
  sendCusFlag: 0 | 1
  /** Joined by commas, like their names. Empty for all customers. */
  cusComIds: string
  cusComName: string
  content: string
}

const text = (key: string) => t(`sendMessage.${key}`)
const noCustomers = { cusComIds: '', cusComName: '' }

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new RecordForm<Notice>({
      fields: [
        picked('comId', text('lblComName'), {
          from: 'company',
          shows: 'comName',
          // They are another company's.
          changed: (value, form, former) => value !== former && form.set(noCustomers),
        }),
        toggle('sendCusFlag', text('lblSendCusFlag')),
        chosen('cusComName', text('lblCusComName'), {
          others: ['cusComIds'],
          hint: text('txtAllCustomers'),
          when: ({ sendCusFlag }) => isCode(sendCusFlag, 1),
          open: ({ values: { comId = '' } }) =>
            pickInto(
              'customer',
              { key: 'cusComIds', name: 'cusComName' },
              { isMultiple: true, params: { comId } },
            ),
        }),
        advice(text('txtNote')),
        lines('content', text('lblContent'), { rows: 5 }),
      ],
      save: '/sys/messageInfo/ajax/sendWarnMessage',
      saveText: text('btnSend'),
      savedText: text('msgSent'),
    })
  },
})
