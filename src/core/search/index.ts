export type { Embedder, EmbeddingPurpose } from './embedder';
export type { IndexProgress, IndexReport } from './indexing/semantic-indexer';
