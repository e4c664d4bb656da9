// The modules that the server is put together from. A file is named after the addresses it answers.
import { account } from './account'
import { advInfo } from './adv-advInfo'
import type { Calls } from './call'
import { articleInfo } from './cms-articleInfo'
import { balances } from './company-balances'
import { comBookCustomer } from './company-comBookCustomer'
import { comBusinessUnit } from './company-comBusinessUnit'
import { comComplaintInfo } from './company-comComplaintInfo'
import { comCusRoomInfo } from './company-comCusRoomInfo'
import { comCusRoomProductRef } from './company-comCusRoomProductRef'
import { comCusRoomSaleRecord } from './company-comCusRoomSaleRecord'
import { comCustomerGroup } from './company-comCustomerGroup'
import { comMerchantInfo } from './company-comMerchantInfo'
import { companyInfo } from './company-companyInfo'
import { companyCredit } from './company-companyInfo-credit'
import { customers } from './company-companyInfo-customers'
import { companyProfile } from './company-companyInfo-profile'
import { staffCustomers } from './company-companyInfo-staff'
import { contractInfo } from './company-contractInfo'
import { contractAccounts } from './company-contractInfo-account'
import { contractLists } from './company-contractInfo-lists'
import { paperContracts } from './company-contractInfo-paper'
import { contractSigners } from './company-contractInfo-signers'
import { contractStates } from './company-contractInfo-states'
import { contractOrderDetail } from './company-contractOrderDetail'
import { contractOrderInfo } from './company-contractOrderInfo'
import { contractOrderMerging } from './company-contractOrderInfo-merging'
import { contractOrderSaves } from './company-contractOrderInfo-saves'
import { contractOrderStates } from './company-contractOrderInfo-states'
import { contractSendOrderInfo } from './company-contractSendOrderInfo'
import { deptInfo } from './company-deptInfo'
import { staffInfo } from './company-staffInfo'
import { distributorStaff } from './company-staffInfo-distributors'
import { members } from './company-staffInfo-members'
import { documents } from './documents'
import { facOrderInfo } from './fac-facOrderInfo'
import { facOrderSaves } from './fac-facOrderInfo-saves'
import { facOrderStates } from './fac-facOrderInfo-states'
import { facOrderPayLog } from './fac-facOrderPayLog'
import { books } from './fin-books'
import { finDistributionCompanyRef } from './fin-finDistributionCompanyRef'
import { finDistributionShareInfo } from './fin-finDistributionShareInfo'
import { invitations } from './invitations'
import { invoices } from './invoice-fpOrderInfo'
import { redInvoices } from './invoice-fpRedOrderInfo'
import { buyersAndGoods } from './invoice-masters'
import { taxPlatform } from './invoice-platform'
import { member } from './member'
import { navInfo } from './navInfo'
import { monthOverviews } from './order-monthlyBills'
import { orderInfo } from './order-orderInfo'
import { bills } from './order-orderInfo-bills'
import { sharing } from './order-orderInfo-shares'
import { otaBookOrderInfo } from './ota-otaBookOrderInfo'
import { otaCustomerRef } from './ota-otaCustomerRef'
import { listedHotels } from './ota-otaHotelInfo'
import { settlePrices } from './ota-otaRoomPrice'
import { payMerchantApplyment } from './payment-payMerchantApplyment'
import { payShareUser } from './payment-payShareUser'
import { payTrials } from './payTrials'
import { platformPayments } from './platformPayments'
import { projects } from './pm-pmProjectInfo'
import { questions } from './pm-pmQuestionInfo'
import { chipReports } from './report-chips'
import { exchangeReports } from './report-exchange'
import { feeReports } from './report-fees'
import { owedReports } from './report-owed'
import { productionReports } from './report-production'
import { salaryReports } from './report-salaries'
import { statements } from './report-statements'
import { timeoutReports } from './report-timeouts'
import { productChipInfo } from './storage-productChipInfo'
import { productInOrder } from './storage-productInOrder'
import { receivingOfNotes } from './storage-productInOrder-notes'
import { productInOrderSaves } from './storage-productInOrder-saves'
import { reclaimCheck } from './storage-reclaimCheck'
import { staffStorageRef } from './storage-staffStorageRef'
import { stgCheckOrderInfo } from './storage-stgCheckOrderInfo'
import { storageInfo } from './storage-storageInfo'
import { storageProductInventory } from './storage-storageProductInventory'
import { storageTransferOrderInfo } from './storage-storageTransferOrderInfo'
import { sys } from './sys'
import { contractTransfer } from './sys-contract'
import { messageInfo } from './sys-messageInfo'
import { sysBankInfo } from './sys-sysBankInfo'
import { sysQrCode } from './sys-sysQrCode'
import { sysReport } from './sys-sysReport'
import { sysTools } from './sys-tools'
import { test } from './test'
import { upload } from './upload'
import { companyProductInfo } from './washing-companyProductInfo'
import { productsOfChips } from './washing-companyProductInfo-chips'
import { companyCatalogue } from './washing-companyProductInfo-prices'
import { customerOrderInfo } from './washing-customerOrderInfo'
import { productInfo } from './washing-productInfo'
import { customerPrices } from './washing-productInfo-prices'
import { workCheckOrder } from './washing-workCheckOrder'
import { workOrderInfo } from './washing-workOrderInfo'
import { workOrderApproval } from './washing-workOrderInfo-approval'
import { writtenWorkOrders } from './washing-workOrderInfo-written'
import { workOutOrderInfo } from './washing-workOutOrderInfo'
import { packOrderSaves } from './washing-workOutOrderInfo-saves'
import { workRepairOrderInfo } from './washing-workRepairOrderInfo'
import { wx } from './wx'

/**
 * Collects the calls of all modules in one list. Each entry maps addresses to the functions that
 * answer them, and nothing is merged or called here. A module has to be imported and also named in
 * the list; with the import alone its addresses are not in it. An entry may cover several groups
 * of addresses, as buyersAndGoods does. Importing runs the top level of each module, so one that
 * fails there, such as invitations when its wasm file can't be read, keeps this list from loading.
 */
export const modules: Calls[] = [
  account,
  advInfo,
  articleInfo,
  exchangeReports,
  feeReports,
  productionReports,
  salaryReports,
  balances,
  bills,
  comBookCustomer,
  comBusinessUnit,
  comComplaintInfo,
  comCusRoomInfo,
  comCusRoomProductRef,
  comCusRoomSaleRecord,
  comCustomerGroup,
  companyCatalogue,
  companyCredit,
  companyInfo,
  companyProfile,
  companyProductInfo,
  contractAccounts,
  contractInfo,
  contractLists,
  contractOrderDetail,
  contractOrderInfo,
  contractOrderMerging,
  contractOrderSaves,
  contractOrderStates,
  contractSigners,
  contractStates,
  contractTransfer,
  contractSendOrderInfo,
  customerOrderInfo,
  customerPrices,
  customers,
  deptInfo,
  comMerchantInfo,
  books,
  chipReports,
  payMerchantApplyment,
  payTrials,
  platformPayments,
  distributorStaff,
  documents,
  facOrderInfo,
  facOrderPayLog,
  facOrderSaves,
  facOrderStates,
  finDistributionCompanyRef,
  finDistributionShareInfo,
  invitations,
  invoices,
  redInvoices,
  buyersAndGoods,
  taxPlatform,
  member,
  members,
  messageInfo,
  monthOverviews,
  navInfo,
  orderInfo,
  otaBookOrderInfo,
  otaCustomerRef,
  listedHotels,
  settlePrices,
  owedReports,
  packOrderSaves,
  paperContracts,
  payShareUser,
  productChipInfo,
  productInfo,
  productInOrder,
  productInOrderSaves,
  productsOfChips,
  projects,
  questions,
  receivingOfNotes,
  reclaimCheck,
  sharing,
  staffCustomers,
  staffInfo,
  staffStorageRef,
  statements,
  stgCheckOrderInfo,
  storageInfo,
  storageProductInventory,
  storageTransferOrderInfo,
  sys,
  sysBankInfo,
  sysQrCode,
  sysReport,
  sysTools,
  test,
  timeoutReports,
  upload,
  workCheckOrder,
  workOrderApproval,
  workOrderInfo,
  workOutOrderInfo,
  workRepairOrderInfo,
  writtenWorkOrders,
  wx,
]
