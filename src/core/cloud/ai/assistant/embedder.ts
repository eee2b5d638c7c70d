import type { EmbeddingPurpose } from '@/core/cloud/ai/client/cloud-ai';
import type { Vector } from '@/core/store';

/** Turns texts into vectors whose closeness follows that of their meanings. */
export interface Embedder {
  /** The index keeps the vectors of each model apart. */
  readonly modelId: string;
  readonly dimensions: number;
  /** One vector of `dimensions` components for each text, in the same order. */
  embed(texts: readonly string[], kind: EmbeddingPurpose): Promise<readonly Vector[]>;
}
