// Agreements between companies, on paper or signed electronically.
//
// Here: the record with its signers. The form in which a signer is entered is in `#business/contracts/signerForm`, a
// contract's document in `#business/contracts/document`, what it is about in `#business/contracts/goods`, the fields of one on paper in `#business/contracts/paper`, the
// screens that show one in `#business/contracts/view`, their lists in `#business/contracts/list`.
export {
  type ContractInfo,
  type ContractLog,
  type ContractRegUser,
  type ContractSigner,
  type ContractState,
  hasDocument,
  type SavedSigner,
  type SignerPapers,
} from './contract'
