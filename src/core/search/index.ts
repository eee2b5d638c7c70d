export type { SemanticHit } from './candidates';
export type { Embedder, EmbeddingPurpose } from './embedder';
export type { IndexProgress, IndexReport } from './indexing/semantic-indexer';
export { type SemanticOptions, type SemanticResults, SemanticSearch } from './semantic-search';
