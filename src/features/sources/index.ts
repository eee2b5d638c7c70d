export { EmptyPlaylist } from './EmptyPlaylist';
export { SOURCE_KINDS, type SourceFormDraft, type SourceKind } from './form/form-values';
export { SourceForm, type SourceFormProps } from './form/SourceForm';
export type { SourceFormOutcome } from './form/submission';
export { Sources } from './list/Sources';
