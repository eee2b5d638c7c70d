/*
 * Runs the AI operations of the app: embeddings, questions, mood picks, taglines, translations and
 * a connection test. Most follow one path: check that the AI is active, filter the input, look for
 * a remembered answer, check the day's budget, send through the transport, charge a unit and
 * validate the reply. Memos and caches come before the budget, so a repeated request is free and
 * still works once the budget is spent. The translator shares this client's transport and budget,
 * so its calls count in the same daily record.
 */
import { type Clock, type Logger, type Sleep, systemClock, systemSleep, uniqueBy } from '@/core/base';
import { BoundedMap } from '@/core/cloud/ai/bounded-map';
import {
  type AiCandidate,
  type AiWork,
  safeCandidates,
  safePassage,
  safeQuestion,
} from '@/core/cloud/ai/safe-input';
import type { HttpClient } from '@/core/sources';
import type { VodKind } from '@/core/store';
import { AiSettings, type AiSettingsDeps } from './ai-settings';
import { type AiCall, type AiOutcome, AiTransport, MODEL_FAILED_STATUS } from './ai-transport';
import {
  type AskAnswer,
  type EmbedAnswer,
  type MoodAnswer,
  readAskAnswer,
  readEmbedAnswer,
  readMoodAnswer,
  readTaglines,
} from './answers';
import { type BudgetLine, LocalBudget } from './local-budget';
import { TaglineCache } from './tagline-cache';
import { memoryTranslations, type TranslationsStore } from './translation-texts';
import { type TranslateOptions, type TranslateOutcome, Translator } from './translator';

/** Keyed by the budget counter that each call is charged to. */
const CALLS = {
  embedQuery: { path: '/v1/embed', timeoutMs: 8000, retries: 1 },
  embedBatch: { path: '/v1/embed', timeoutMs: 20_000, retries: 3 },
  ask: { path: '/v1/ask', timeoutMs: 12_000, retries: 1 },
  mood: { path: '/v1/mood', timeoutMs: 15_000, retries: 1 },
  tagline: { path: '/v1/tagline', timeoutMs: 15_000, retries: 1 },
} satisfies Record<string, AiCall>;
/**
 * One try with no retry, sent even while the breaker is open, so the user sees how the service
 * answers right now.
 */
const PING: AiCall = { path: '/v1/ping', timeoutMs: 8000, retries: 0, bypassBreaker: true };

/**
 * Applies to `ask` and `mood` separately. Both memos live in memory and are lost on restart.
 */
const MEMO_ENTRIES = 20;
const MOOD_CANDIDATES = { min: 3, max: 20 };
/**
 * Works beyond the eight wait for a later call of `taglines`: twenty missing ones take three.
 */
const TAGLINES_PER_CALL = 8;
/**
 * The kind and the colon count too: "movie:" takes 6 of the 64.
 */
const MAX_ITEM_KEY_CHARS = 64;

export type CloudAiDeps = AiSettingsDeps & {
  http: HttpClient;
  translations?: TranslationsStore;
  now?: Clock;
  sleep?: Sleep;
  logger?: Logger;
};

export type EmbeddingPurpose = 'query' | 'passage';
export type TaglineInput = AiWork & { kind: VodKind };
export type MoodQuestion = { mood: { id: string; label: string }; when: string; context: readonly AiWork[] };
export type AiUsage = { ask: BudgetLine; tagline: BudgetLine };
export type ConnectionTest = { ok: true; usage: AiUsage } | { ok: false; reason: string };

/**
 * The one client of the AI calls. Whatever the service does, an operation returns a validated result or null.
 */
export class CloudAi extends AiSettings {
  private readonly transport: AiTransport;
  private readonly budget: LocalBudget;
  private readonly taglineCache: TaglineCache;
  private readonly translator: Translator;
  private readonly askMemo = new BoundedMap<string, AskAnswer>(MEMO_ENTRIES);
  private readonly moodMemo = new BoundedMap<string, MoodAnswer>(MEMO_ENTRIES);

  constructor(private readonly deps: CloudAiDeps) {
    super(deps);
    const {
      http,
      kv,
      translations = memoryTranslations(),
      now = systemClock,
      sleep = systemSleep,
      logger,
    } = deps;
    // The endpoint is passed as a function, not a value, so the transport can pick up an address
    // or key set after this constructor has run.
    this.transport = new AiTransport({ http, endpoint: () => this.endpoint(), now, sleep, logger });
    this.budget = new LocalBudget(kv, now);
    this.taglineCache = new TaglineCache(kv, now, logger);
    this.translator = new Translator({
      transport: this.transport,
      budget: this.budget,
      store: translations,
      isActive: () => this.isActive(),
      endpoint: () => this.endpoint(),
      now,
      logger,
    });
  }

  async usage(): Promise<AiUsage> {
    const { ask, tagline } = await this.budget.today();
    return { ask, tagline };
  }

  /**
   * The result has one vector slot for each given text, in the same order, even for texts that
   * `safePassage` refused.
   */
  async embed(given: readonly string[], kind: EmbeddingPurpose): Promise<EmbedAnswer | null> {
    // Queries and passages use the same path but have their own counters, timeouts and retries, so
    // indexing many passages can't use up the budget for searches.
    const counter = kind === 'query' ? 'embedQuery' : 'embedBatch';
    if (!(await this.isActive()) || !(await this.budget.canSpend(counter))) return null;
    const passages = given.map(safePassage);
    const texts = passages.filter((text) => text !== null);
    // With each text refused there is nothing to send, and no unit is charged.
    if (texts.length === 0) return null;

    const outcome = await this.transport.request(CALLS[counter], { texts, kind });
    const answer = outcome?.kind === 'ok' ? readEmbedAnswer(outcome.json, texts.length) : null;
    if (!answer) return null;
    // Charged after the reply is read, so a malformed one costs nothing here.
    await this.budget.spend(counter);
    let next = 0;
    return {
      ...answer,
      vectors: passages.map((text) => (text === null ? null : (answer.vectors[next++] ?? null))),
    };
  }

  /**
   * The active check comes before the memo, so a switched-off AI gives null even for a question it
   * has answered.
   */
  async ask(wish: string, works: readonly AiWork[]): Promise<AskAnswer | null> {
    if (!(await this.isActive())) return null;
    const question = safeQuestion(wish);
    const context = safeCandidates(works);
    if (!question || context.length === 0) return null;
    const ids = idsOf(context);
    // The key holds the filtered question and the ids in their order, so the same wish over other
    // works is a new question. The same ids then limit what the answer may name.
    return remember(this.askMemo, [question, ids], async () =>
      readAskAnswer(await this.askModel('ask', { question, context, lang: 'fr' }), ids),
    );
  }

  async mood({ mood, when, context: works }: MoodQuestion): Promise<MoodAnswer | null> {
    if (!(await this.isActive())) return null;
    const context = safeCandidates(works, MOOD_CANDIDATES.max);
    // Counts what is left after filtering: five works with three refused leave two, and no call
    // goes out.
    if (context.length < MOOD_CANDIDATES.min) return null;
    return remember(this.moodMemo, [mood.id, when, context.map(({ title }) => title)], async () =>
      readMoodAnswer(await this.askModel('mood', { mood, when, context, lang: 'fr' }), idsOf(context)),
    );
  }

  /** Keys are a work's kind, ":" and its id. */
  async cachedTaglines(keys: readonly string[]): Promise<Map<string, string>> {
    // Reads the cache alone, so it costs no unit and never waits for the service.
    return (await this.isEnabled()) ? this.taglineCache.lines(keys) : new Map();
  }

  /**
   * Fills the cache for up to eight missing works, then reads the lines for all candidates back
   * from it. A failed call therefore still returns the lines known before.
   */
  async taglines(items: readonly TaglineInput[]): Promise<Map<string, string> | null> {
    if (!(await this.isActive())) return null;
    // The kind is part of the id, so a film and a series with the same id don't share a line. The
    // service gets this key and must send it back unchanged.
    const keyed = items.map((item) => ({ ...item, id: `${item.kind}:${item.id}` }));
    const candidates = safeCandidates(
      uniqueBy(keyed, ({ id }) => id).filter(({ id }) => id.length <= MAX_ITEM_KEY_CHARS),
      items.length,
    );
    // Cut after the cache lookup, so works that already have a line don't use up the eight places.
    const missing = (await this.taglineCache.missing(idsOf(candidates))).slice(0, TAGLINES_PER_CALL);
    if (missing.length > 0) await this.askTaglines(candidates.filter(({ id }) => missing.includes(id)));
    const lines = await this.taglineCache.lines(idsOf(candidates));
    return lines.size > 0 ? lines : null;
  }

  translateFr(texts: readonly string[], options: TranslateOptions = {}): Promise<TranslateOutcome> {
    return this.translator.translate(texts, options);
  }

  /** Works even when the AI is switched off or the circuit breaker is open. */
  async testConnection(): Promise<ConnectionTest> {
    // An HTTP client may come without `post`, and then no call can be made.
    if (!(await this.endpoint()) || !this.deps.http.post) {
      return { ok: false, reason: 'Renseignez l’adresse et la clé du service.' };
    }
    const outcome = await this.transport.request(PING, {});
    return outcome?.kind === 'ok'
      ? { ok: true, usage: await this.usage() }
      : { ok: false, reason: reasonOf(outcome) };
  }

  private async askTaglines(items: AiCandidate[]): Promise<void> {
    const json = await this.askModel('tagline', { items });
    // Undefined leaves the cache alone, so the works can be asked for again at once. Any other
    // body, even one without a valid line, records null for the works it left out.
    if (json !== undefined) await this.taglineCache.remember(readTaglines(json, idsOf(items)), idsOf(items));
  }

  /** The body of the response, or undefined. A call costs a unit whenever the model ran. */
  private async askModel(counter: 'ask' | 'mood' | 'tagline', body: object): Promise<unknown> {
    if (!(await this.budget.canSpend(counter))) return undefined;
    const outcome = await this.transport.request(CALLS[counter], body);
    const hasModelFailed = outcome?.kind === 'refused' && outcome.status === MODEL_FAILED_STATUS;
    // Charged before the caller validates the body, so an answer that is then rejected still costs
    // a unit.
    if (outcome?.kind === 'ok' || hasModelFailed) await this.budget.spend(counter);
    return outcome?.kind === 'ok' ? outcome.json : undefined;
  }
}

async function remember<Answer>(
  memo: Map<string, Answer>,
  question: unknown[],
  ask: () => Promise<Answer | null>,
): Promise<Answer | null> {
  const key = JSON.stringify(question);
  // Null is never stored, so a failed question can be tried again.
  const answer = memo.get(key) ?? (await ask());
  if (answer) memo.set(key, answer);
  return answer;
}

function idsOf(candidates: readonly AiCandidate[]): string[] {
  return candidates.map(({ id }) => id);
}

/**
 * The order matters for "down": a 503 has its own message, while other statuses and a null outcome
 * fall through to the last one.
 */
function reasonOf(outcome: AiOutcome | null): string {
  if (outcome?.kind === 'auth') return 'La clé est refusée par le service.';
  if (outcome?.kind === 'quota') return 'Le quota gratuit du jour est atteint. Réessayez demain.';
  if (outcome?.kind === 'refused') return 'Le service a répondu de façon inattendue.';
  if (outcome?.kind === 'down' && outcome.status === 503) return 'Le service n’est pas encore configuré.';
  return 'Le service est injoignable pour le moment.';
}
