export type { Embedder, EmbeddingPurpose } from './embedder';
export type { IndexReport } from './indexing/semantic-indexer';
export { SemanticSearch } from './semantic-search';
