export type { Fault } from './answer';
export { startStandInsApart } from './apart';
export { Content, channelAt, generate } from './content';
export { guideParts } from './guide';
export type { ClipFormat } from './media';
export { type Account, playlistParts } from './playlist';
export { type StandInOptions, type StandIns, startStandIns } from './server';
