import { groupDigits, plural } from './words';

const TRACK_LANGUAGE_NAMES = new Map([
  ['fr', 'français'],
  ['en', 'anglais'],
  ['es', 'espagnol'],
  ['de', 'allemand'],
  ['it', 'italien'],
  ['pt', 'portugais'],
  ['nl', 'néerlandais'],
  ['ar', 'arabe'],
  ['ja', 'japonais'],
  ['ko', 'coréen'],
  ['zh', 'chinois'],
  ['ru', 'russe'],
  ['pl', 'polonais'],
  ['tr', 'turc'],
  ['uk', 'ukrainien'],
  ['hi', 'hindi'],
  ['th', 'thaï'],
]);

type LanguageCodes = readonly string[];

export type AudioExamProgress = { running: boolean; examined: number; total: number };

/** "Audio : français, anglais · Sans sous-titres"; nothing while either list is unknown. */
export function trackLanguagesCopy(
  audio?: LanguageCodes | null,
  subtitles?: LanguageCodes | null,
): string | undefined {
  if (!audio || !subtitles) return undefined;
  const subtitleLine =
    subtitles.length > 0 ? `Sous-titres : ${nameLanguages(subtitles)}` : 'Sans sous-titres';
  return audio.length > 0 ? `Audio : ${nameLanguages(audio)} · ${subtitleLine}` : subtitleLine;
}

export function vodAudioExamCopy({ running, examined, total }: AudioExamProgress): string | undefined {
  if (running) return `Analyse de la langue… ${groupDigits(examined)} / ${groupDigits(total)} films.`;
  if (examined <= 0) return undefined;
  return `Langue vérifiée pour ${plural(examined, 'film')} sur ${groupDigits(total)}.`;
}

function nameLanguages(codes: LanguageCodes): string {
  return codes.map((code) => TRACK_LANGUAGE_NAMES.get(code) ?? code.toUpperCase()).join(', ');
}
