// Companies and what they have agreed with each other.
export type {
  BesideCompany,
  ComBusinessUnit,
  ComCustomerGroup,
  CompanyFigures,
  CompanyInfo,
  CompanyWithBalance,
  CusRef,
  LoadedCompany,
  SubCompany,
} from './company'
