/*
 * Turns texts into vectors through the cloud AI, one vector for each text and in the same order. A
 * single query is answered from a small cache when possible, while passages go out in batches with
 * a pause between them. Both paths end in the same request, which checks the model and throws when
 * there is no answer.
 */
import { type Clock, chunk, type Sleep, systemClock, systemSleep } from '@/core/base';
import { BoundedMap } from '@/core/cloud/ai/bounded-map';
import type { CloudAi, EmbeddingPurpose } from '@/core/cloud/ai/client/cloud-ai';
import { safePassage } from '@/core/cloud/ai/safe-input';
import { normalized } from '@/core/store';
import type { Embedder } from './embedder';

const CLOUD_EMBED_MODEL_ID = '@cf/baai/bge-m3';
const CLOUD_EMBED_DIMENSIONS = 1024;
const EMBED_REQUEST_MAX = 64;
const EMBED_PACE_MS = 1200;

const CACHED_QUERIES = 50;

type EmbedderDeps = { ai: Pick<CloudAi, 'embed'>; now?: Clock; sleep?: Sleep; paceMs?: number };

export class CloudflareEmbedder implements Embedder {
  readonly modelId = CLOUD_EMBED_MODEL_ID;
  readonly dimensions = CLOUD_EMBED_DIMENSIONS;

  private readonly queries = new BoundedMap<string, Float32Array[]>(CACHED_QUERIES);
  /**
   * Minus infinity makes the first passage request go out without a wait.
   */
  private lastPassageAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly deps: EmbedderDeps) {}

  async embed(texts: readonly string[], kind: EmbeddingPurpose): Promise<Float32Array[]> {
    const [first] = texts;
    if (kind === 'query' && first !== undefined && texts.length === 1) return this.query(first);
    const vectors: Float32Array[] = [];
    // One request at a time keeps the order and lets the pause work: 130 texts go as 64, 64 and 2.
    for (const slice of chunk(texts, EMBED_REQUEST_MAX)) vectors.push(...(await this.request(slice, kind)));
    return vectors;
  }

  private async query(text: string): Promise<Float32Array[]> {
    const vectors = this.queries.get(text) ?? (await this.request([text], 'query'));
    this.queries.set(text, vectors);
    // A copy of the list, so a caller that changes it leaves the cached one whole.
    return [...vectors];
  }

  private async request(texts: readonly string[], kind: EmbeddingPurpose): Promise<Float32Array[]> {
    const { ai, now = systemClock } = this.deps;
    // Nothing here may leave the device. Failing would stop the index at these works in every build.
    if (kind === 'passage' && texts.every((text) => safePassage(text) === null)) {
      return texts.map(() => new Float32Array(this.dimensions));
    }
    if (kind === 'passage') await this.pace();
    const answer = await ai.embed(texts, kind);
    // Set before the answer is checked, so an empty answer also delays the next request.
    if (kind === 'passage') this.lastPassageAt = now();
    if (!answer) throw new Error('L’intelligence en ligne n’est pas disponible pour le moment.');
    if (answer.model !== this.modelId || answer.dims !== this.dimensions) {
      throw new Error('Le modèle d’intelligence a changé : le catalogue sera réindexé.');
    }
    // A missing vector becomes zeros, so that the later ones keep their place.
    return answer.vectors.map((vector) => (vector ? normalized(vector) : new Float32Array(this.dimensions)));
  }

  private async pace(): Promise<void> {
    const { now = systemClock, sleep = systemSleep, paceMs = EMBED_PACE_MS } = this.deps;
    // The cap matters when the clock is set back: the wait then stays at one pause instead of
    // growing by the jump.
    const remainingMs = Math.min(paceMs, this.lastPassageAt + paceMs - now());
    if (remainingMs > 0) await sleep(remainingMs);
  }
}
