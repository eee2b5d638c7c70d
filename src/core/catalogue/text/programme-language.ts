import { hash53 } from '@/core/base';
import { isDescriptiveTitle } from './descriptive-title';
import { usableText } from './placeholder-text';
import { detectTextLanguage } from './text-language';

export type ProgrammeTexts = { title: string; description?: string | null };

const MEMO_SIZE = 10_000;
const DESCRIPTION_EVIDENCE = 3;
const DESCRIPTIVE_TITLE_EVIDENCE = 2;
const TITLE_EVIDENCE = 3;
// French guides call it so too.
const SPANISH_CUP = /\bcopa del rey\b/gi;

// Keyed by a hash, so that the memo doesn't keep ten thousand descriptions alive.
const memo = new Map<number, string>();

/** The two-letter language of a programme's own texts, or "und". */
export function programmeLanguage(programme: ProgrammeTexts): string {
  const key = hash53(`${programme.title}\0${programme.description ?? ''}`);
  const remembered = memo.get(key);
  if (remembered) return remembered;

  const language = detectProgrammeLanguage(programme);
  if (memo.size >= MEMO_SIZE) {
    const [oldest = key] = memo.keys();
    memo.delete(oldest);
  }
  memo.set(key, language);
  return language;
}

function detectProgrammeLanguage({ title, description }: ProgrammeTexts): string {
  const summary = usableText(description);
  if (summary) {
    const { language, evidence } = detectTextLanguage(summary.replace(SPANISH_CUP, ''));
    if (evidence >= DESCRIPTION_EVIDENCE) return language;
  }
  // Works keep their original title in every language, so a title that names one needs more clues.
  const { language, evidence } = detectTextLanguage(title);
  return evidence >= (isDescriptiveTitle(title) ? DESCRIPTIVE_TITLE_EVIDENCE : TITLE_EVIDENCE)
    ? language
    : 'und';
}
