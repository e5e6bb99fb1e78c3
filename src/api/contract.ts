// The member's own e-contracts. The merchants' are in shop.ts, under the same names.
export const contracts = '/quon-shop/v1/common/contract/mine'
export const contractsTemplate = '/quon-shop/v1/common/contract/template'
export const contractCopy = '/quon-shop/v1/common/contract/copy'
export const contractEdit = '/quon-shop/v1/common/contract/editing'
// saved by POST with ?id=
export const contractPersonEdit = '/quon-shop/v1/common/contract/person-editing'
