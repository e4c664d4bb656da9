// Every screen, opened as whoever it is for: as it is, with hostile texts in every answer, and in English with nothing in
// the place of lists and records. A new screen takes part by itself; where a guess is wrong, the tables here know better.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { test as base, expect, type Page } from '@playwright/test'
import { holdFrames, type Standing, visit } from './frames'
import { Sandbox, type User } from './sandbox'

/** The first whom a screen shows something is the one it is for. */
const users: User[] = ['owner', 'hotelOwner', 'makerOwner', 'administrator', 'withoutCompany']

/** These are about one record, and no report. Their address holds the ids that stand in the first one which the list of its kind has. */
const needsRecord = /^(?!report\/).*\/(?!showCusInventory)(show|view|edit|check)\w*(-bak)?$/

/**
 * The name before the equals sign is the parameter of the address; the braces are filled in when
 * the screen is opened. A first storage with storageId 5 gives storageId=5.
 */
const ofStorage = 'storageId={storage/storageInfo/ajax/loadStorageInfoList storageId}'

/**
 * The screens call the same note by different parameters, orderId in one and ids in another, so
 * the name is passed in.
 */
const ofNote = (name: string) =>
  `${name}={company/contractOrderInfo/ajax/loadContractOrderInfoList id}`
const transfer = 'id={storage/storageTransferOrderInfo/loadStorageTransferOrderInfoList id}'
const stockCheck = 'id={storage/stgCheckOrderInfo/loadStgCheckOrderInfoList id}'

const distributor = 'id={payment/payShareUser/loadPayShareUserList id}'
/**
 * The screens that use this stand under sys while their list stands under fin, so the call can't
 * be derived from their path.
 */
const receiver = 'id={fin/finDistributionCompanyRef/ajax/loadFinDistributionCompanyRefList id}'
const share = 'id={fin/finDistributionShareInfo/loadFinDistributionShareInfoList id}'

const prospect = 'id={company/comBookCustomer/loadComBookCustomerList id}'

const complaint = 'id={company/comComplaintInfo/loadComComplaintInfoList id}'

/**
 * This call brings a parameter of its own. The pattern that reads the braces allows it, since it
 * takes everything up to the blank as the call, and the page size is then added with an ampersand.
 */
const received =
  'id={company/contractOrderInfo/ajax/loadContractOrderInfoListForCustomer?orderState=-1 id}'

const applyment = 'id={payment/payMerchantApplyment/loadPayMerchantApplymentList id}'
const companyFlow = 'id={fin/finCompanyFlowInfo/loadFinCompanyFlowInfoList id}'

const advert = 'id={adv/advInfo/loadAdvInfoList id}'

/**
 * A fixed id needs no request: without braces the text goes into the address as it is.
 */
const statement = 'repId=770008'
/**
 * Screens under report/ are excluded from the guess by needsRecord, so those that do show a record
 * need an entry in the table.
 */
const keptLinen = 'id={report/rptCustomerChipTimeout/ajax/loadRptCustomerChipTimeoutList id}'

/**
 * For pmQuestionLog this gives id={pm/pmQuestionLog/loadPmQuestionLogList id}. The guess in
 * queryOf would put ajax/ before the name of the call, which is why these screens are listed.
 */
const ofTracker = (entity: string) =>
  `id={pm/${entity}/load${entity[0]!.toUpperCase()}${entity.slice(1)}List id}`

/** What else stands in addresses; `{call field}` is a field of the first record that a list call answers. */
const queries: Record<string, string> = {
  'adv/advInfo/editAdvInfo': advert,
  'adv/advInfo/showAdvInfo': advert,
  'cms/articleInfo/showArticleInfo': 'articleId=51',
  'payment/payShareUser/editPayShareUser': distributor,
  'payment/payShareUser/showPayShareUser': distributor,
  'sys/payShareUser/copyPayShareUser': distributor,
  'sys/payShareUser/showPayShareUser': distributor,
  'sys/finDistributionCompanyRef/editFinDistributionCompanyRef': receiver,
  'sys/finDistributionCompanyRef/showFinDistributionCompanyRef': receiver,
  'fin/finDistributionShareInfo/editFinDistributionShareInfo': share,
  'fin/finDistributionShareInfo/showFinDistributionShareInfo': share,
  'washing/companyProductInfo/editProductInfo':
    'comProductId={washing/companyProductInfo/ajax/loadProductInfoList comProductId}',
  'washing/companyProductInfo/editProductInfo_customer':
    'comProductId={washing/companyProductInfo/ajax/loadProductInfoList comProductId}',
  'washing/productInfo/addProductInfo': 'cusComId=108',
  'washing/productInfo/editProductInfo':
    'productId={washing/productInfo/ajax/loadProductInfoList?cusComId=108 productId}',
  'washing/productInfo/listProductInfo': 'cusComId=108',
  'washing/productInfo/listProductInfoForShow': 'cusComId=108',
  'company/companyInfo/inviteCustomer': 'cusId=108&comId=101',
  'company/staffInfo/editStaffInfo': 'staffId=7008',
  'company/staffInfo/editStaffInfo_customer': 'staffId=7038&comId=109',
  'company/staffInfo/listStaffInfo_customer': 'comId=109',
  'company/staffInfo/listStaffInfo_dept': 'deptId=604&comId=',
  'company/staffInfo/showStaffInfo': 'staffId=7008',
  'common/maps_map': 'gps=120.1,30.25',
  'common/maps_map_amap': 'gps=120.1,30.25',
  'plug-in/showMap': 'gps=120.1,30.25',
  'pdfjs/view/viewpdf': 'file=/company/contractInfo/viewPdf/1',
  'pdfjs/view/viewpdf2': 'file=/company/contractInfo/viewPdf/1',
  'company/comBookCustomer/editComBookCustomer': prospect,
  'company/comBookCustomer/showComBookCustomer': prospect,
  'company/comBookCustomer/showComBookCustomerForSys': prospect,
  'company/comComplaintInfo/editComComplaintInfo': complaint,
  'company/comComplaintInfo/showComComplaintInfo': complaint,
  'company/comComplaintInfo/showComComplaintInfo_customer': complaint,
  'company/comCusRoomInfo/addComCusRoomInfo': 'cusComId=108',
  'company/comCusRoomInfo/listComCusRoomInfo': 'cusComId=108',
  'company/contractInfo/addSendElectContractInfo': 'sourceRefId=700012',
  'company/contractInfo/addSendElectContractInfo2': 'contractId=2605',
  'company/contractInfo/addPurchaseReceiveElectContractInfo': 'contractId=2606',
  'company/contractInfo/addRentElecContractInfo1': 'sourceRefId=2903',
  'company/contractInfo/addRentElecContractInfo2': 'contractId=2606',
  'company/contractInfo/addRentElecContractInfoRenew': 'sourceRefId=2607',
  'company/contractInfo/editContractInfo': 'id=2603',
  'company/contractInfo/showContractInfo': 'id=2608',
  'company/contractInfo/showFacReceiveContractInfo': 'id=2606',
  'company/contractInfo/showRentContractInfo': 'id=2607',
  'company/contractInfo/showSendContractInfo': 'id=2605',
  'order/pay/payB2BReady': 'payNo=B2B650010',
  'order/pay/weiXinPayCusBalance': 'orderId={order/orderInfo/ajax/loadOrderInfoList orderId}',
  'company/contractOrderInfo/showContractOrderInfo_customer': received,
  'company/contractOrderInfo/showContractOrderInfo_customer2': received,
  'fin/finCompanyFlowInfo/editFinCompanyFlowInfo': companyFlow,
  'fin/finCompanyFlowInfo/showFinCompanyFlowInfo': companyFlow,
  'fin/finFacOrderRebateInterestLog/showFinFacOrderRebateInterestLog':
    'id={fin/finFacOrderRebateInterestLog/loadFinFacOrderRebateInterestLogList id}',
  'payment/showApplyment': applyment,
  'payment/updateApplyState': applyment,
  'invoice/fpOrderInfo/issueFp': 'id={invoice/fpOrderInfo/ajax/loadFpOrderInfoList?fpStatus=1 id}',
  'sys/companyInfo/editCredit': 'comId=102',
  'sys/companyInfo/updateCredit': 'comId=102',
  'pm/pmCategoryInfo/editPmCategoryInfo': ofTracker('pmCategoryInfo'),
  'pm/pmCategoryInfo/showPmCategoryInfo': ofTracker('pmCategoryInfo'),
  'pm/pmProjectInfo/editPmProjectInfo': ofTracker('pmProjectInfo'),
  'pm/pmProjectInfo/showPmProjectInfo': ofTracker('pmProjectInfo'),
  'pm/pmQuestionInfo/editPmQuestionInfo': ofTracker('pmQuestionInfo'),
  'pm/pmQuestionInfo/showPmQuestionInfo': ofTracker('pmQuestionInfo'),
  'pm/pmQuestionLog/editPmQuestionLog': ofTracker('pmQuestionLog'),
  'pm/pmQuestionLog/showPmQuestionLog': ofTracker('pmQuestionLog'),
  'sys/comMerchantInfo/editComMerchantInfo':
    'id={company/comMerchantInfo/ajax/loadComMerchantInfoList id}',
  'sys/comMerchantInfo/showComMerchantInfo':
    'id={company/comMerchantInfo/ajax/loadComMerchantInfoList id}',
  'storage/productOutOrder/addOutSignOrderInfo': 'cusComId=108&ids=700011,700012',
  'storage/productOutOrder/addProductOutOrderForPurchase':
    'orderId={fac/facOrderInfo/loadFacOrderInfoListForOut id}',
  'fac/order/showLatestOrderInfoTotal': 'id=2905',
  'fac/order/showOrderInfo': 'id=2905',
  'fac/order/showOrderInfo-bak': 'id=2905',
  'fac/order/showOrderInfoForOut': 'id=2901',
  'fac/order/showOrderInfoForSys': 'id=2905',
  'fac/order/showOverdueOrderInfoTotal': 'comId=125&cusComId=101',
  'fac/order/showOverdueOrderInfos': 'comId=125',
  'fac/order/showRentOrderInfo': 'id=2906',
  'fac/order/showSignedOrderInfo': 'id=2905',
  'fac/order/showSignedRentOrderInfo': 'id=2906',
  'report/fin/showFinBillCheckInfo': 'id={fin/finBillCheckInfo/loadFinBillCheckInfoList id}',
  'report/report/customerReport': 'cusComId=109',
  'report/charts/monthGrossReport': 'cusComId=109',
  'report/report/productPriceReport': 'cusComId=109',
  'report/report/showStaffWorkOrderProduct': 'detailId=785001&reportId=781001',
  'report/reportSalaryInfo/showRptSalaryInfo': 'reportId=781001',
  'report/report/showReportCustomerDetail': statement,
  'report/report/showReportCustomerDetail-bak': statement,
  'report/report/showReportCustomerDetail_single': statement,
  'report/report/showReportCustomerDetail_customer': 'orderId=650009',
  'report/report/showReportCustomerDetail_customer_bak': statement,
  'report/report/showReportCustomerList': 'reportId={report/ajax/loadHistoryReportList reportId}',
  'report/rptCustomerChipTimeout/editRptCustomerChipTimeout': keptLinen,
  'report/rptCustomerChipTimeout/showRptCustomerChipTimeout': keptLinen,
  'storage/storageInfo/listStorageStaff': ofStorage,
  'storage/storageProductInventory': ofStorage,
  'storage/storageProductInventory_bak': ofStorage,
  'storage/productOutOrder/listOutOrderDetail': ofNote('orderId'),
  'storage/productOutOrder/listOutChipDetail':
    'detailId={company/contractOrderDetail/ajax/loadContractOrderDetailList id}',
  'storage/productOutOrder/mergeOutOrders': 'ids=700011,700012',
  'storage/productOutOrder/mergeOutOrdersForFac': 'ids=700011,700012',
  'company/contractSendOrderInfo/addContractSendOrderInfo': ofNote('ids'),
  'sys/stgCheckOrderInfo/showStgCheckOrderInfo': 'id=1601',
  'storage/stgCheckOrderInfo/editStgCheckOrderInfo': stockCheck,
  'storage/stgCheckOrderInfo/showStgCheckOrderInfo': stockCheck,
  'storage/storageTransferOrderInfo/showStorageTransferOrderInfo': transfer,
  'storage/storageTransferOrderInfo/showStorageTransferOrderInfoForInOrder': transfer,
  'storage/productChipDetail/listProductChipDetail':
    'inOrderId={storage/productInOrder/ajax/loadProductInOrderList inOrderId}',
  'washing/workCheckOrder/listWorkCheckChipDetail':
    'inOrderId={storage/productInOrder/ajax/loadProductInOrderList inOrderId}',
  'washing/workCheckOrder/showWorkOutOrderInfo':
    'id={washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList id}',
  'washing/workOrderInfo/addWorkOrderInfoFromOutOrder':
    'orderId={washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList id}',
}

/** These lead on by themselves. */
const passages = ['index', 'clearCache', 'sys/appVer/downloadApp']

/**
 * Paths are appended directly, so the address has to end in a slash. It is also the prefix by
 * which requests to this server are told from those to other sites.
 */
const server = (process.env.CLIENT_ADDRESS ?? '').replace('127.0.0.1', 'localhost')
/**
 * The folder is read while the tests are being collected, since each screen becomes a test of its
 * own. Backslashes become slashes, and fac\order\showOrderInfo.html ends up as
 * fac/order/showOrderInfo, the form that the keys of the table have.
 */
const screens = readdirSync(join(import.meta.dirname, '../src/html'), {
  recursive: true,
  encoding: 'utf8',
})
  .filter((file) => file.endsWith('.html') && !file.startsWith('dev'))
  .map((file) => file.replaceAll('\\', '/').slice(0, -'.html'.length))

/** One page and one sample world for all the screens that a worker opens. */
class Stage {
  /**
   * Tokens of earlier logins are kept as well, because the page is shared and a request may still
   * carry an older one.
   */
  private readonly tokens: string[] = []
  /** Other sites that were told a login. */
  readonly leaks: string[] = []

  constructor(
    private readonly page: Page,
    private readonly sandbox: Sandbox,
  ) {
    // The listener is in place before any screen is opened and stays for the whole life of the
    // page.
    page.on('request', (request) => {
      if (request.url().startsWith(server)) return
      // Address, body and header values are searched as one text, so it doesn't matter where a
      // token travels. A request without a body adds an empty part.
      const sent = [request.url(), request.postData(), ...Object.values(request.headers())].join()
      if (this.tokens.some((token) => sent.includes(token))) this.leaks.push(request.url())
    })
  }

  /**
   * Each call logs in anew, works out the address and visits it. The result carries user and
   * address along, so the test can repeat the visit with other answers and name both in its
   * message.
   */
  async open(screen: string, user: User, fault: '' | 'hostile' | 'absent' = '') {
    const login = await this.sandbox.login(user)
    const { token } = JSON.parse(login)
    // The token has to be known before the visit, or requests made while the screen loads would go
    // unnoticed.
    this.tokens.push(token)
    // The ids are fetched outside the page, and the fault is handed to the visit alone. An address
    // therefore holds real ids even when the screen is then told that there is no record.
    const query = await this.queryOf(screen, token)
    const address = `${server}html/${screen}.html${query && `?${query}`}`
    // The test looks for the English words Try again when a record is absent, so this language and
    // that check belong together.
    const language = fault === 'absent' ? 'en' : 'zh'
    const standing = await visit(this.page, { address, login, fault, language })
    return { ...standing, user, address }
  }

  /**
   * An entry of the table goes first, with its braces filled in. Without one, a screen about a
   * record gets the ids of the first record in its list, and any other screen gets nothing.
   */
  private async queryOf(screen: string, token: string): Promise<string> {
    const query = queries[screen] ?? ''
    // For {washing/productInfo/ajax/loadProductInfoList?cusComId=108 productId} the call is
    // everything up to the blank and the field is productId. Without braces there is no hole, and
    // the text is used unchanged.
    const [hole, call = '', field = ''] = /{(\S+) (\w+)}/.exec(query) ?? []
    if (hole) return query.replace(hole, String((await this.first(call, token))[field]))
    const [module, entity] = screen.split('/')
    // Screens at the top level have no second part in their path, so there is no list to ask for.
    if (query || !entity || !needsRecord.test(screen)) return query
    // A screen in washing/workOrderInfo leads to the call
    // washing/workOrderInfo/ajax/loadWorkOrderInfoList.
    const kind = entity[0]!.toUpperCase() + entity.slice(1)
    const record = await this.first(`${module}/${entity}/ajax/load${kind}List`, token)
    // All fields ending in id are passed, in upper or lower case, since the parameter that the
    // screen reads isn't known here. A record with id 5, comId 108 and a name gives
    // id=5&comId=108; an empty one gives no query at all.
    const ids = Object.entries(record).filter(([name]) => /id$/i.test(name))
    return ids.map(([name, id]) => `${name}=${id}`).join('&')
  }

  private async first(call: string, token: string): Promise<Record<string, unknown>> {
    // The request names the same world as the page, so the ids it finds exist for the screen too.
    const headers = { token, 'sandbox-world': this.sandbox.world }
    const { data } = await (
      await fetch(`${server}${call}${call.includes('?') ? '&' : '?'}pageSize=1`, { headers })
    ).json()
    // Lists come either wrapped in entities or as a plain array. Without data or with an empty
    // list the result is an empty record, so callers can read fields without a check.
    return (data?.entities ?? data ?? [])[0] ?? {}
  }
}

const test = base.extend<object, { stage: Stage }>({
  stage: [
    async ({ browser }, use, { workerIndex }) => {
      // Workers run side by side, and a world for each keeps the changes of one out of the lists
      // of another.
      const world = `sweep-${workerIndex}`
      const extraHTTPHeaders = { 'sandbox-world': world }
      const page = await browser.newPage({ extraHTTPHeaders, locale: 'zh-CN' })
      const stage = new Stage(page, new Sandbox(server, world))
      // This is awaited before the stage is handed out, so it is done when the first screen is
      // visited.
      await holdFrames(page, `${server}html/policy.html`)
      // What follows runs when the worker ends, not after each test, because the fixture belongs
      // to the worker.
      await use(stage)
      await page.close()
    },
    { scope: 'worker' },
  ],
})

for (const screen of screens) {
  test(screen, async ({ stage }) => {
    // A screen that sends its visitor elsewhere isn't shown to him. The passages are excepted, as
    // leading on is their purpose.
    const isHome = ({ path }: Standing) =>
      path === `/html/${screen}.html` || passages.includes(screen)
    const isShown = (one: Standing) => isHome(one) && !one.refusals.length
    let asItIs = await stage.open(screen, users[0]!)
    for (const user of users.slice(1)) {
      // The search ends at the first user who sees something. A screen shown empty replaces one
      // that isn't shown, but not another empty one. If the owner is refused, hotelOwner sees it
      // empty and makerOwner sees content, makerOwner is taken and nobody after him is tried. If
      // it is shown to nobody, the owner's visit is the one reported.
      if (isShown(asItIs) && !asItIs.isEmpty) break
      const other = await stage.open(screen, user)
      if (isShown(other) && !(isShown(asItIs) && other.isEmpty)) asItIs = other
    }
    const { user, address } = asItIs
    // Both visits are for the user just chosen, so differences come from the answers and not from
    // his rights.
    const [hostile, absent] = await Promise.all([
      stage.open(screen, user, 'hostile'),
      stage.open(screen, user, 'absent'),
    ])

    // Refusals are faults with the usual answers alone; with an absent record one is even demanded
    // below.
    const faults = asItIs.refusals.map((message) => `refuses: ${message}`)
    if (!isHome(asItIs)) faults.push(`leads to ${asItIs.path}`)
    // This holds for screens whose ids were guessed from a list. Those in the table are left out,
    // and so are those whose list gave no ids, since their address has no question mark.
    const hasRecord = needsRecord.test(screen) && !queries[screen] && address.includes('?')
    if (hasRecord && !absent.refusals.some((message) => message.endsWith('Try again'))) {
      faults.push('says nothing of an absent record')
    }
    if (absent.refusals.some((message) => message.includes('操作成功'))) {
      faults.push('calls an absent record a success')
    }
    // Missing names and barriers are judged by the usual answers, not again for the two altered
    // visits.
    faults.push(
      ...asItIs.unnamed.map((element) => `has no name for ${element}`),
      ...asItIs.barriers,
    )
    // The keys become part of the message, so a fault reads like "with hostile answers throws …"
    // and shows which visit it came from.
    for (const [answers, one] of Object.entries({ usual: asItIs, hostile, absent })) {
      const say = (fault: string) => faults.push(`with ${answers} answers ${fault}`)
      for (const error of one.errors) say(`throws ${error}`)
      if (one.waitsFor) say(`waits for ever for ${one.waitsFor}`)
      if (one.isHacked) say('takes texts for markup')
      if (one.tooWide > 0) say(`is ${one.tooWide} pixels too wide`)
      // Hostile texts may be cut off in a title; with the other two kinds of answers it has to
      // fit.
      if (one.cutTitle && one !== hostile) say(`cuts off its title ${one.cutTitle}`)
      for (const slip of one.slips) say(`shows ${slip}`)
    }
    // The stage outlives the test, so the list is emptied while it is read. Otherwise the next
    // screen of this worker would be blamed for the same requests.
    faults.push(...stage.leaks.splice(0).map((url) => `tells a login to ${url}`))
    // Faults are gathered and compared once, so a failing screen lists all of them together
    // instead of stopping at the first.
    expect(faults, `${address} as ${user}`).toEqual([])
  })
}
