// Companies and what they have agreed with each other.
export type {
  BesideCompany,
  ComBusinessUnit,
  ComCustomerGroup,
  CompanyInfo,
  CompanyWithBalance,
  CusRef,
  LoadedCompany,
  StaffCusRef,
  StaffCustomer,
  SubCompany,
} from './company'
