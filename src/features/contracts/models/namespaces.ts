/**
 * Gives each contract model a distinct name for its state.
 */
export enum ContractNamespace {
  contractList = 'contractList',
  contractDetail = 'contractDetail',
  contractCloseDetail = 'contractCloseDetail',
}
