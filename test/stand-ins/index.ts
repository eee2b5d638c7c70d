export type { Fault } from './answer';
export { startStandInsApart } from './apart';
export { Content, channelAt, generate } from './content';
export { filmBlocks, startFilmServer } from './film-server';
export { fixturesBetween, fixturesOn } from './fixtures';
export { guideParts } from './guide';

export { parisDay, parisTime } from './paris-time';
export { playlistParts } from './playlist';
export { SampleContent } from './sample/sample-content';
export { type StandIns, startStandIns } from './server';

export { startWorld, type World, type WorldOptions } from './world';
