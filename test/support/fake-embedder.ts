/*
 * Embeds texts by hashing their words and letter slices into a vector of fixed size, so equal
 * texts give equal vectors. Calls are recorded, and a test can make them fail.
 */
import { fold, hash53 } from '@/core/base';
import type { Embedder } from '@/core/cloud/ai/assistant/embedder';
import type { EmbeddingPurpose } from '@/core/cloud/ai/client/cloud-ai';
import { normalized } from '@/core/store';

const FAKE_EMBEDDER_DIMENSIONS = 384;

/** An embedder without a model: texts are near when they share words and three-letter slices. */
export class FakeEmbedder implements Embedder {
  readonly modelId: string = 'fake-ngram-v1';
  readonly calls: { kind: EmbeddingPurpose; size: number }[] = [];

  constructor(
    readonly dimensions = FAKE_EMBEDDER_DIMENSIONS,
    /** While set, every call fails with it. */
    public error: Error | null = null,
  ) {}

  async embed(texts: readonly string[], kind: EmbeddingPurpose): Promise<Float32Array[]> {
    // Recorded before the error is thrown, so failed calls count too.
    this.calls.push({ kind, size: texts.length });
    if (this.error) throw this.error;
    return texts.map((text) => this.vectorOf(text));
  }

  vectorOf(text: string): Float32Array {
    const vector = new Float32Array(this.dimensions);
    for (const feature of fold(text).split(' ').filter(Boolean).flatMap(featuresOf)) {
      const hash = hash53(feature);
      const component = hash % this.dimensions;
      // The remainder picks the component and the quotient's parity the sign: with 384 dimensions,
      // hash 600 subtracts 1 from component 216.
      vector[component] = (vector[component] ?? 0) + (Math.floor(hash / this.dimensions) % 2 === 1 ? -1 : 1);
    }
    return normalized(vector);
  }
}

function featuresOf(word: string): string[] {
  const marked = `^${word}$`;
  // The marks set word edges apart: "ab" gives "^ab" and "ab$".
  return [`w:${word}`, ...Array.from({ length: word.length }, (_, start) => marked.slice(start, start + 3))];
}
