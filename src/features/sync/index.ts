export { BackupSettings } from './backup/BackupSettings';
export { SyncLink } from './pairing/SyncLink';
export { SyncSettings } from './SyncSettings';
export { syncStatusLine } from './status-lines';
export { useSyncStatus } from './useSyncStatus';
