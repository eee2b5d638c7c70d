import { type Logger, orNull } from '@/core/base';
import type { CloudAi } from '@/core/cloud/ai/client/cloud-ai';
import type { Embedder } from './embedder';
import type { IndexReport } from './indexing/semantic-indexer';
import type { SemanticSearch } from './semantic-search';

type CloudSearchLinkDeps = {
  search: Pick<SemanticSearch, 'attachEmbedder' | 'indexCatalogue'>;
  ai: Pick<CloudAi, 'isActive'>;
  createEmbedder(): Embedder;
  logger?: Logger;
};

/** Gives the search an embedder for as long as the cloud AI is active. */
export class CloudSearchLink {
  private isAttached = false;

  constructor(private readonly deps: CloudSearchLinkDeps) {}

  /** Returns whether the AI is active. */
  async sync(): Promise<boolean> {
    const { search, ai, createEmbedder } = this.deps;
    const isActive = await ai.isActive();
    if (isActive !== this.isAttached) {
      search.attachEmbedder(isActive ? createEmbedder() : null);
      this.isAttached = isActive;
    }
    return isActive;
  }

  /** Null when the AI isn't active, or anything fails. */
  index(): Promise<IndexReport | null> {
    const { search, logger } = this.deps;
    return orNull(async () => ((await this.sync()) ? search.indexCatalogue() : null), logger, 'not_indexed');
  }
}
