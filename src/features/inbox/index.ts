export { HeadActions } from './HeadActions';
export { NotificationsSheet } from './NotificationsSheet';
export { useInbox } from './useInbox';
