export { reconcilePendingRestore } from './backup/pending-restore';
