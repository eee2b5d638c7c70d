import { compactKey } from '@/core/base';
import { detectTextLanguage, usableText } from '@/core/catalogue';
import { parseMatchup } from '@/core/clubs';
import type { Program } from '@/core/store';

const GUIDE_LANGUAGE_SAMPLE = 12;

const MIN_CLUES = 2;
const MIN_COUNTED_PROGRAMS = 2;
const MIN_LEADING_SHARE = 0.7;
const LANGUAGE_CODE = /^[a-z]{2}$/;
// From Greek on: the Latin letters of European languages come before.
const OTHER_SCRIPT = /[\u0370-\u1dff]/;

/** The language that a guide channel's first programmes clearly share. */
export function guideTextLanguage(
  programs: readonly Pick<Program, 'title' | 'description'>[],
): string | null {
  const sample = programs.slice(0, GUIDE_LANGUAGE_SAMPLE);
  const tallies = new Map<string, number>();
  let counted = 0;
  for (const { title, description } of sample) {
    // A film keeps its English title on a French channel, and a match is named after its clubs everywhere: only
    // descriptions tell the guide's language, and not those that name a match or repeat the title. Another script tells
    // it all the same.
    const summary = usableText(description);
    if (!summary || (!OTHER_SCRIPT.test(summary) && (isRepeated(summary, title) || parseMatchup(summary))))
      continue;
    const { language, evidence } = detectTextLanguage(summary);
    if (evidence < MIN_CLUES) continue;
    counted++;
    const tally = (tallies.get(language) ?? 0) + 1;
    // Whatever the rest of the sample says, it can't change the result any more.
    if (tally >= MIN_COUNTED_PROGRAMS && tally / sample.length >= MIN_LEADING_SHARE) return language;
    tallies.set(language, tally);
  }
  if (counted < MIN_COUNTED_PROGRAMS) return null;
  return [...tallies].find(([, tally]) => tally / counted >= MIN_LEADING_SHARE)?.[0] ?? null;
}

function isRepeated(summary: string, title: string): boolean {
  return compactKey(title).includes(compactKey(summary));
}

/** Only two known languages can disagree. */
export function languagesAgree(channelLanguage: string | null, guideLanguage: string | null): boolean {
  return !guideLanguage || channelLanguage === guideLanguage || !LANGUAGE_CODE.test(channelLanguage ?? '');
}
