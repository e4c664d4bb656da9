// Agreements between companies, on paper or signed electronically.
//
// Here: the record with its signers. The form in which a signer is entered is in `#business/contracts/signerForm`, a
// contract's document in `#business/contracts/document`.
export type {
  ContractInfo,
  ContractSigner,
  ContractSource,
  ContractState,
  SavedSigner,
  SignerPapers,
} from './contract'
