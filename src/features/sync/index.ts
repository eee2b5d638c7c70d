export { otherDevicesLine, syncStatusLine } from './status-lines';
export { useSyncStatus } from './useSyncStatus';
