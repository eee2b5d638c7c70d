/*
 * Translates texts into French, from the store first and then in batches through the service.
 * Several source texts can reduce to the same sendable form, which is sent once and its
 * translation given to each of them. The outcome always carries the translations found so far, and
 * its state tells why the rest is absent. A quota reply starts a pause that later calls check
 * before sending.
 */
import { type Clock, groupBy, isSameJson, type Logger, orNull } from '@/core/base';
import type { EndpointReader, WorkerEndpoint } from '@/core/device';
import type { Translation, TranslationKind } from '@/core/store';
import { type AiCall, type AiTransport, QUOTA_PAUSE_MS } from './ai-transport';
import type { LocalBudget } from './local-budget';
import {
  parseTranslations,
  sendableText,
  type TranslationsStore,
  textHash,
  translationBatches,
} from './translation-texts';

const TRANSLATE: AiCall = { path: '/v1/translate', timeoutMs: 15_000, retries: 1 };

export type TranslateState = 'ok' | 'off' | 'quota' | 'unavailable';
export type TranslateOptions = { adult?: boolean; kind?: TranslationKind };

/** The French translations, keyed by the trimmed source text. */
export type TranslateOutcome = { translations: Map<string, string>; state: TranslateState };

type TranslatorDeps = {
  transport: AiTransport;
  budget: LocalBudget;
  store: TranslationsStore;
  isActive(): Promise<boolean>;
  endpoint: EndpointReader;
  now: Clock;
  logger?: Logger;
};

/** Returns stored translations where there are some, and asks the service for the rest. */
export class Translator {
  private translateQuotaUntil = 0;
  /** The quota is that of one address and key: another has its own. */
  private translateQuotaOf: WorkerEndpoint | null = null;

  constructor(private readonly deps: TranslatorDeps) {}

  async translate(
    given: readonly string[],
    { adult, kind = 'work' }: TranslateOptions,
  ): Promise<TranslateOutcome> {
    // The trimmed texts become the keys of the result, so callers must look them up trimmed.
    const texts = [...new Set(given.map((text) => text.trim()))].filter(Boolean);
    const translations = await this.stored(texts);
    const untranslated = texts.filter((text) => !translations.has(text));
    // Comes before the active check, so stored translations are returned even when the AI is off.
    // Adult texts stop here and are never sent.
    if (untranslated.length === 0 || adult) return { translations, state: 'ok' };
    if (!(await this.deps.isActive())) return { translations, state: 'off' };
    const endpoint = await this.deps.endpoint();
    const isPaused = this.deps.now() < this.translateQuotaUntil;
    if (isPaused && isSameJson(endpoint, this.translateQuotaOf)) return { translations, state: 'quota' };

    // Texts that can't be sent gather under the null form, which is filtered out below. They stay
    // untranslated without changing the state.
    const textsByForm = groupBy(untranslated, sendableText);
    for (const forms of translationBatches([...textsByForm.keys()].filter((form) => form !== null))) {
      const french = await this.translateBatch(forms, endpoint);
      // A string means the batch failed, and the remaining ones are not tried. Earlier batches are
      // already saved.
      if (!Array.isArray(french)) return { translations, state: french };
      const rows: Translation[] = [];
      forms.forEach((form, at) => {
        const fr = french[at];
        // Also skips places beyond the end of `french`, which is empty when the reply couldn't be
        // matched.
        if (!fr) return;
        for (const text of textsByForm.get(form) ?? []) {
          translations.set(text, fr);
          // Hashed from the source text, not the form sent, because `stored` looks it up that way.
          rows.push({ hash: textHash(text), fr });
        }
      });
      const { store, now, logger } = this.deps;
      // Saved batch by batch, so a later failure doesn't lose the work done.
      await orNull(() => store.save(rows, now(), kind), logger, 'translations_not_saved');
    }
    return { translations, state: 'ok' };
  }

  private async stored(texts: readonly string[]): Promise<Map<string, string>> {
    const { store, logger } = this.deps;
    const hashes = texts.map(textHash);
    const found = await orNull(() => store.find(hashes), logger, 'translations_not_read');
    return new Map(
      texts.flatMap((text, at) => {
        const fr = found?.get(hashes[at] ?? '');
        return fr ? [[text, fr]] : [];
      }),
    );
  }

  private async translateBatch(
    texts: string[],
    endpoint: WorkerEndpoint | null,
  ): Promise<(string | null)[] | 'quota' | 'unavailable'> {
    const { budget, transport, now } = this.deps;
    // A spent local budget also gives "quota" but starts no pause, so calls can resume as soon as
    // the day changes.
    if (!(await budget.canSpend('translate'))) return 'quota';
    const outcome = await transport.request(TRANSLATE, { texts, target: 'fr' });
    if (outcome?.kind === 'quota') {
      this.translateQuotaUntil = now() + QUOTA_PAUSE_MS;
      this.translateQuotaOf = endpoint;
      return 'quota';
    }
    if (outcome?.kind !== 'ok') return 'unavailable';
    await budget.spend('translate');
    // The unit is already spent when the reply is parsed. An unusable one gives an empty list, not
    // a failure, so the next batch still goes out.
    return parseTranslations(outcome.json, texts.length) ?? [];
  }
}
