import { itemIdOf, TaskQueue } from '@/core/base';
import { MIN_LANGUAGE_CONFIDENCE } from '@/core/catalogue';
import { markPending } from '@/core/import/pending-work';
import { isLanguageCode, languageCodes } from '@/core/import/rows/audio-languages';
import type { AudioProbe } from '@/core/sources';
import { type ClassificationUpdate, languageStatusForConfidence, type Variant } from '@/core/store';
import type { EnrichmentDeps } from './enrichment-deps';
import { restorePeople } from './fiches/fiche';
import type { HeaderProbeVerdict } from './header/header-probe';
import type { ContainerTrack } from './header/matroska';
import {
  awaitsPanel,
  HEADER_TRACK_WEIGHT,
  headerLanguageOf,
  type LanguageState,
  REPORTED_TRACK_WEIGHT,
} from './probe-policy';

/** Called after a change is stored, with the file as it was before. */
export interface RecorderListener {
  patch(file: Variant, change: LanguageState): void;
  referToPanel(file: Variant): void;
}

type Reading = Partial<Pick<ClassificationUpdate, 'language' | 'languageConfidence'>> &
  Pick<ClassificationUpdate, 'languageStatus'>;

/**
 * Stores what was learnt about a file's languages, and rebuilds its film or series at once. Every
 * member returns whether it rebuilt the work.
 */
export class LanguageRecorder {
  private readonly turns = new TaskQueue();

  constructor(
    private readonly deps: EnrichmentDeps,
    private readonly listener: () => RecorderListener | null,
  ) {}

  noteHeader(variantId: string, verdict: HeaderProbeVerdict): Promise<boolean> {
    const { store, now } = this.deps;
    const rememberProbe = () => store.library.rememberHeaderProbe(variantId, verdict.kind, now());
    return this.withFile(variantId, async (file) => {
      if (verdict.kind !== 'tracks') {
        await rememberProbe();
        if (verdict.kind !== 'error') this.listener()?.referToPanel(file);
        return false;
      }
      return this.changeWork(file, async () => {
        // The language first: once either of the other two is stored, the file is never read again.
        const language = headerLanguageOf(verdict.audio);
        // Tracks are often unnamed or mislabelled, so a name that is as sure decides.
        if (language && file.languageConfidence < HEADER_TRACK_WEIGHT)
          await this.classify(file, readingOf(language, HEADER_TRACK_WEIGHT));
        await store.library.noteTracks(
          variantId,
          codesOf(verdict.audio),
          codesOf(verdict.subtitles),
          now(),
          'header',
        );
        await rememberProbe();
        return true;
      });
    });
  }

  notePanelAnswer(variantId: string, answer: AudioProbe | 'empty' | 'backoff'): Promise<boolean> {
    return this.withFile(variantId, async (file) => {
      // Playback or an import may have settled it while the panel was asked.
      if (!awaitsPanel(file)) return false;
      // First, as a film whose panel has answered is never asked about again.
      if (answer !== 'backoff') await this.deps.store.library.markExamined(file.id);
      const reading: Reading =
        typeof answer === 'string'
          ? { languageStatus: answer === 'empty' ? 'unavailable' : 'error' }
          : readingOf(answer.language, answer.weight);
      if (reading.languageStatus === 'decided') return this.decide(file, reading);
      await this.classify(file, reading);
      return false;
    });
  }

  async notePlaybackAudio(variantId: string, language: string): Promise<boolean> {
    if (!isLanguageCode(language)) return false;
    return this.withFile(variantId, async (file) => {
      if (file.languageConfidence >= MIN_LANGUAGE_CONFIDENCE) return false;
      // As in a header: otherwise a film with a French track would be hidden once it was watched.
      const hasFrench = file.audioLanguages?.includes('fr');
      return this.decide(file, readingOf(hasFrench ? 'fr' : language, REPORTED_TRACK_WEIGHT));
    });
  }

  notePlaybackTracks(
    variantId: string,
    audio: readonly string[],
    subtitles: readonly string[],
  ): Promise<boolean> {
    const { store, now } = this.deps;
    return this.withFile(variantId, (file) =>
      this.changeWork(file, () =>
        store.library.noteTracks(variantId, languageCodes(audio), languageCodes(subtitles), now()),
      ),
    );
  }

  /** Reads the stored file again: hours of playback may lie between choosing it and learning about it. */
  private withFile(variantId: string, note: (file: Variant) => Promise<boolean>): Promise<boolean> {
    return this.turns.enqueue(async () => {
      const file = await this.deps.store.library.variant(variantId);
      return file !== null && file.kind !== 'live' && note(file);
    });
  }

  private decide(file: Variant, reading: Reading): Promise<boolean> {
    return this.changeWork(file, async () => {
      await this.classify(file, reading);
      return true;
    });
  }

  /** The mark lets the next start rebuild the work when the app is killed between the two steps. */
  private async changeWork(file: Variant, write: () => Promise<boolean>): Promise<boolean> {
    const { kv } = this.deps.store;
    const wasInterrupted = (await markPending(kv, file.id, 'languages')) !== null;
    const hasChanged = (await write()) || wasInterrupted;
    if (hasChanged) await this.rebuildWork(file);
    await markPending(kv, file.id, null);
    return hasChanged;
  }

  private async rebuildWork({ kind, canonicalKey }: Variant): Promise<void> {
    await this.deps.rebuild([canonicalKey]);
    const workKind = kind === 'movie' ? 'movie' : 'series';
    await restorePeople(this.deps, workKind, itemIdOf(canonicalKey));
  }

  private async classify(file: Variant, reading: Reading): Promise<void> {
    const { id, language, languageConfidence, audioVersion } = file;
    const update = { id, language, languageConfidence, audioVersion, ...reading };
    await this.deps.store.library.applyClassification([update]);
    this.listener()?.patch(file, update);
  }
}

function readingOf(language: string, languageConfidence: number): Reading {
  return { language, languageConfidence, languageStatus: languageStatusForConfidence(languageConfidence) };
}

function codesOf(tracks: readonly ContainerTrack[]): string[] {
  return languageCodes(tracks.flatMap(({ language }) => language ?? []));
}
