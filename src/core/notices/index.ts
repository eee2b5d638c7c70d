export { AlertInbox } from './inbox/alert-inbox';
export type { InboxEntry, InboxKind } from './inbox/inbox-state';
export { recordingPort } from './inbox/recording-port';
export { matchIdOfTarget, vodOfTarget } from './notice-targets';
