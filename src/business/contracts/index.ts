// Agreements between companies, on paper or signed electronically.
//
// Here: the record with its signers. The rest has doors of its own:
//
//   goods        what a contract is about
//   document     the contract itself, to read and to keep
//   signerForm   where a signer is entered, for each kind of contract
//   paper        the fields of one that was signed on paper
//   view, list   the screens that show them
//   revocation   one that was sent for signing is taken back
export {
  type ContractInfo,
  type ContractLog,
  type ContractRegUser,
  type ContractSigner,
  type ContractState,
  contractStates,
  faultInTerm,
  hasDocument,
  type SavedSigner,
  type SignerPapers,
  stateName,
} from './contract'
