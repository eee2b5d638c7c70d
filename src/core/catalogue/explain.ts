/*
 * Renders a normalized entry as display text: the raw input, the decisions and the signals behind
 * them. It decides nothing itself, and a changed entry needs a new call, since the texts are built
 * once.
 */
import type { RawEntry } from '@/core/sources';
import type { NormalizedEntry } from './normalized-entry';

export type EntryExplanation = {
  raw: { name: string; group: string | null; metadata: Record<string, string> };
  /** Shown in the order of its fields. */
  result: Record<
    'name' | 'language' | 'category' | 'country' | 'quality' | 'codec' | 'audio' | 'backup' | 'tags',
    string
  >;
  languageSignals: string[];
  categorySignals: string[];
  dedupKey: string;
};

/**
 * Stands in for a value that wasn't found. Tags need `||` for it, because joining an empty list
 * gives an empty string.
 */
const ABSENT = '—';

/** What was read from an entry and what was decided, in words for the technical view. */
export function explain(entry: NormalizedEntry): EntryExplanation {
  const { raw, language, category } = entry;
  return {
    raw: { name: raw.name, group: raw.group, metadata: metadataOf(raw) },
    result: {
      name: entry.displayName,
      language: `${language.language} (${percent(language.confidence)})`,
      category: `${category.category} (${percent(category.confidence)})`,
      country: entry.country ?? ABSENT,
      quality: entry.quality ?? ABSENT,
      codec: entry.codec ?? ABSENT,
      audio: entry.audioVersion ?? ABSENT,
      backup: entry.backup ? 'oui' : 'non',
      tags: entry.name.tags.join(', ') || ABSENT,
    },
    languageSignals: language.signals.map((signal) => signalLine(signal, signal.language)),
    categorySignals: category.signals.map((signal) => signalLine(signal, signal.category)),
    dedupKey: entry.canonicalKey,
  };
}

function metadataOf({ extra, tvgId, tvgName, language, country }: RawEntry): Record<string, string> {
  // Copied so that the entry's own `extra` isn't changed. The guide attributes are added last and
  // replace extras of the same name; empty ones are left out.
  const metadata = { ...extra };
  if (tvgId) metadata['tvg-id'] = tvgId;
  if (tvgName) metadata['tvg-name'] = tvgName;
  if (language) metadata['tvg-language'] = language;
  if (country) metadata['tvg-country'] = country;
  return metadata;
}

/**
 * Language and category signals name their conclusion differently, so the caller passes it in.
 */
function signalLine(
  signal: { source: string; weight: number; evidence: string },
  conclusion: string,
): string {
  // For example, "name-prefix → fr · 75 % · FR |".
  return `${signal.source} → ${conclusion} · ${percent(signal.weight)} · ${signal.evidence}`;
}

function percent(share: number): string {
  // Rounds to whole percents for display, so 0.337 reads "34 %".
  return `${Math.round(share * 100)} %`;
}
