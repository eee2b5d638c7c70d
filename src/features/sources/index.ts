export { EmptyPlaylist } from './EmptyPlaylist';

export { SourceForm } from './form/SourceForm';
export type { SourceFormOutcome } from './form/submission';
export { Sources } from './list/Sources';
