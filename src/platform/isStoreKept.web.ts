export { isStoreKept } from './openRows.web';
