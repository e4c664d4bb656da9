// Who has registered as a distributor, and how far they have got at the payment provider.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { PayShareUser } from '#business/distributors'
import { registrationFields } from '#business/distributors/records'
import { html, nothing } from '#kit'
import { byId, initWindowReady, openWindow, rowsOf, save, t, turnTo } from '#runtime'

/**
 * Lists the registrations of distributors, marks those without a wxMchId as failed and offers a
 * retry on those without a mchTokenNo. A retry sends a request for one registration, and the set
 * of asked ids then hides its button until the server has sent that registration again. Nothing
 * watches the set, so whoever changes it has to see to it that the rows are drawn anew.
 */
const text = (key: string) => t(`payShareUser.${key}`)
/**
 * The screen is a path that ends in the verb, because the screens lie in different folders:
 * 'payment/payShareUser/edit' with id 7 gives
 * /html/payment/payShareUser/editPayShareUser.html?id=7.
 */
const address = (screen: string, { id }: PayShareUser) =>
  `/html/${screen}PayShareUser.html?id=${id}`

initWindowReady({
  plusReady() {
    const fields = registrationFields([
      'name',
      'comName',
      'mobileNo',
      'certNo',
      'staffName',
      'wxMchId',
      'createTime',
    ])
    const lines = listRow(fields, 'name')
    /** The provider has been asked again. What came of it, the next load tells. */
    const asked = new Set<number>()

    // Numbers that the registration doesn't have yet go out as empty strings. Of the outcome only
    // success or failure is used; the row's own data stays as it was.
    async function registerAgain(user: PayShareUser, button: HTMLElement) {
      const { id, wxMchId, merchantNo } = user
      const saved = await save({
        url: '/payment/payShareUser/queryAndUpdateInfo',
        type: 'get',
        data: { huifuId: wxMchId ?? '', merchantNo: merchantNo ?? '' },
        button,
      })
      // Marked only after success, so that after a failure the button stays and the user can try
      // again.
      if (saved) asked.add(id)
      list.redraw()
    }

    // Two fields decide independently of each other. With a wxMchId but no mchTokenNo the row has
    // the button and no failure tag; with neither it has both, until the retry is noted in the
    // set.
    const row = (user: PayShareUser) =>
      html`<div class=${user.wxMchId ? '' : 'bad'}>
          ${lines(user)}
          ${
            user.mchTokenNo || asked.has(user.id)
              ? nothing
              : html`<div class="choices-below">
                  <button
                    type="button"
                    class="btn btn-small"
                    @click=${({ currentTarget }: Event) => registerAgain(user, currentTarget as HTMLElement)}
                  >${text('btnRetry')}</button>
                </div>`
          }
        </div>
        ${
          user.wxMchId
            ? nothing
            : html`<div class="side"><span class="tag tag-bad">${text('txtFailed')}</span></div>`
        }`

    const list: ListScreen<PayShareUser> = new ListScreen<PayShareUser>({
      url: '/payment/payShareUser/loadPayShareUserList',
      // A registration that has just arrived loses its mark, so its button comes back if
      // mchTokenNo is still missing. Ids that aren't in the answer keep their mark.
      onAnswer: ({ data }) => {
        for (const { id } of rowsOf<PayShareUser>(data)) asked.delete(id)
      },
      queryTitle: text('dlgQuery'),
      query: html`${(
        [
          ['branchName', 'lblBranchName'],
          ['cardNo', 'lblCardNo'],
          ['certNo', 'lblCertNo'],
          ['loginName', 'lblLoginName'],
          ['mobileNo', 'lblMobileNo'],
          ['name', 'lblName'],
          ['wxMchId', 'lblUserMchId'],
        ] as const
      ).map(([name, label]) => textRow({ name, label: text(label) }))}`,
      row,
      open: (user) => address('sys/payShareUser/show', user),
      actions: (user) => [
        {
          text: text('btnCopy'),
          tap: () => openWindow(address('sys/payShareUser/copy', user)),
        },
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(address('payment/payShareUser/edit', user)),
        },
      ],
      deletion: {
        url: '/payment/payShareUser/updateState',
        // The address takes a list of ids, so the single one is wrapped: 7 becomes [7]. The staff
        // list uses the same address to delete several at once.
        data: ({ id }) => ({ id: [id] }),
        question: text('msgConfirmDelete'),
        title: t('common.dlgWarning'),
      },
    })
    byId('btnToStaff').onclick = () => turnTo('/html/sys/payShareUser/listShareStaff.html')
  },
})
