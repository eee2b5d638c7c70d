import { type Clock, groupBy, type Logger, type Sleep, systemClock, type TimeSlicer } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import {
  EMBEDDING_KINDS,
  EMBEDDING_PAGE_SIZE,
  type EmbeddingHit,
  type EmbeddingKind,
  EmbeddingRepository,
  EmbeddingSource,
  type Store,
  type VodKind,
} from '@/core/store';
import { type Poster, type VodService, vodFilterFor } from '@/core/vod';
import { LEXICAL_BATCH, type SemanticHit } from './candidates';
import { type ChannelFinder, channelHits } from './channel-hits';
import type { Embedder } from './embedder';
import { failureMessage } from './failure-message';
import { type IndexProgress, type IndexReport, SemanticIndexer } from './indexing/semantic-indexer';
import { parseNaturalQuery } from './query/natural-query';
import { vodHits } from './vod-hits';

const SEMANTIC_CANDIDATES = 150;
const DEFAULT_LIMIT = 20;
const MAX_CHANNELS = 10;
const NO_MODEL_TEXT = 'Recherche sémantique indisponible : aucun modèle installé';

export type SemanticSearchDeps = {
  store: Store;
  vod: Pick<VodService, 'search'>;
  library: ChannelFinder;
  /** Without it, the lock is closed. */
  adultUnlocked?: () => boolean;
  now?: Clock;
  slicer?: TimeSlicer;
  logger?: Logger;
  sleep?: Sleep;
  onIndexProgress?: (progress: IndexProgress) => void;
};

export type SemanticOptions = {
  /** For each kind. */
  limit?: number;
  /** Nothing adult, and only the preferred languages. */
  curated?: boolean;
};

export type SemanticResults = {
  /** "semantic" when the index took part. */
  mode: 'semantic' | 'lexical';
  movies: SemanticHit<Poster>[];
  series: SemanticHit<Poster>[];
  channels: SemanticHit<DecoratedChannel>[];
};

type Model = { embedder: Embedder; index: EmbeddingRepository; indexer: SemanticIndexer };

/** Searches a French query by its words and, while an embedder is attached, by its meaning. */
export class SemanticSearch {
  private readonly now: Clock;
  private readonly source: EmbeddingSource;
  private model: Model | null = null;
  /** A replaced indexer stays in here until its build ends, since it must still pause for playback. */
  private readonly building = new Set<SemanticIndexer>();
  private playbackActive = false;

  constructor(private readonly deps: SemanticSearchDeps) {
    this.now = deps.now ?? systemClock;
    this.source = new EmbeddingSource(deps.store.database.driver);
  }

  get available(): boolean {
    return this.model !== null;
  }

  /** A build under way is not stopped: it finishes on its own index. */
  attachEmbedder(embedder: Embedder | null): void {
    this.model = embedder && this.openModel(embedder);
  }

  setPlaybackActive(isActive: boolean): void {
    this.playbackActive = isActive;
    this.model?.indexer.setPlaybackActive(isActive);
    for (const indexer of this.building) indexer.setPlaybackActive(isActive);
  }

  /** The vectors of other models are kept until this one's index is complete. */
  async indexCatalogue(): Promise<IndexReport> {
    if (!this.model) return { embedded: 0, skipped: 0, removed: 0, failed: NO_MODEL_TEXT };
    const { index, indexer } = this.model;
    this.building.add(indexer);
    const report = await indexer.run();
    this.building.delete(indexer);
    // If another model was attached meanwhile, this would delete its vectors.
    const isCurrent = this.model?.index.modelId === index.modelId;
    if (report.failed === null && isCurrent) await index.dropOtherModels();
    return report;
  }

  async semantic(
    query: string,
    { limit = DEFAULT_LIMIT, curated = false }: SemanticOptions = {},
  ): Promise<SemanticResults> {
    const wish = query.trim();
    if (!wish) return { mode: 'lexical', movies: [], series: [], channels: [] };
    const { store, library, adultUnlocked } = this.deps;
    const nl = parseNaturalQuery(wish, { currentYear: new Date(this.now()).getFullYear() });
    const kinds = nl.constraints.kinds.length > 0 ? nl.constraints.kinds : EMBEDDING_KINDS;
    const texts = [...new Set([wish, nl.semanticText])].filter(Boolean);
    const [ranking, posters, preferences] = await Promise.all([
      this.semanticRanking(nl.semanticText, kinds),
      // No work is "de Luc Besson avec Jean Reno": its credits only hold the names.
      this.lexicalVod(
        [...new Set([...texts, nl.subjects.join(' '), nl.asides.join(' ')])].filter(Boolean),
        kinds,
      ),
      store.kv.preferences(),
    ]);

    const hasRanking = ranking.size > 0;
    const isLanguageOnly = curated && preferences.preferredLanguages.length > 0;
    const filter = vodFilterFor(preferences, !curated && adultUnlocked?.() === true);
    if (isLanguageOnly) filter.hideOtherLanguages = true;
    const questionOf = (kind: EmbeddingKind) => ({ nl, texts, limit, nearest: ranking.get(kind) ?? [] });
    const worksOf = (kind: VodKind) =>
      kinds.includes(kind)
        ? vodHits(store, this.source, {
            ...questionOf(kind),
            kind,
            posters: posters[kind],
            filter,
            hasRanking,
          })
        : [];

    const [movies, series] = await Promise.all([worksOf('movie'), worksOf('series')]);
    const channelQuestion = {
      ...questionOf('channel'),
      limit: Math.min(limit, MAX_CHANNELS),
      preferences,
      isCurated: curated,
      isLanguageOnly,
    };
    const channels = kinds.includes('channel') ? await channelHits(library, channelQuestion) : [];
    return { mode: hasRanking ? 'semantic' : 'lexical', movies, series, channels };
  }

  private openModel(embedder: Embedder): Model {
    const { store, slicer, logger, sleep, onIndexProgress: onProgress } = this.deps;
    const { source, now } = this;
    const { modelId, dimensions } = embedder;
    const index = new EmbeddingRepository(
      store.database,
      modelId,
      dimensions,
      now,
      EMBEDDING_PAGE_SIZE,
      slicer,
    );
    const indexer = new SemanticIndexer({ source, index, embedder, slicer, logger, now, sleep, onProgress });
    indexer.setPlaybackActive(this.playbackActive);
    return { embedder, index, indexer };
  }

  /** The nearest items by kind. Empty when the index can't help, for whatever reason. */
  private async semanticRanking(
    text: string,
    kinds: readonly EmbeddingKind[],
  ): Promise<Map<EmbeddingKind, EmbeddingHit[]>> {
    if (!this.model || !text) return new Map();
    const { embedder, index } = this.model;
    try {
      const [vector] = (await index.count()) > 0 ? await embedder.embed([text], 'query') : [];
      const hits = vector ? await index.search(vector, { kinds, limit: SEMANTIC_CANDIDATES }) : [];
      return groupBy(hits, ({ kind }) => kind);
    } catch (error) {
      this.deps.logger?.child('semantic-search').warn('fallback', { error: failureMessage(error) });
      return new Map();
    }
  }

  private async lexicalVod(
    texts: readonly string[],
    kinds: readonly EmbeddingKind[],
  ): Promise<Record<VodKind, Poster[]>> {
    const asksForWorks = kinds.some((kind) => kind !== 'channel');
    const found = asksForWorks
      ? await Promise.all(texts.map((text) => this.deps.vod.search(text, LEXICAL_BATCH, { asTyped: true })))
      : [];
    return { movie: found.flatMap(({ movies }) => movies), series: found.flatMap(({ series }) => series) };
  }
}
