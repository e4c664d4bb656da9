// Companies and what they have agreed with each other.
export type {
  ComBusinessUnit,
  ComCustomerGroup,
  CompanyInfo,
  CompanyWithBalance,
  CusRef,
} from './company'
