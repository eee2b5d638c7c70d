import { type ResumePoint, UNNAMED_AUDIO, type VersionRow } from '@/core/vod';

export function playLabel(resume: ResumePoint | null): string {
  if (!resume) return 'Lecture';
  return resume.leftMin === null ? 'Reprendre' : `Reprendre · ${resume.leftMin} min restantes`;
}

/** The audio of the best version, and the quality of the best one that states any. */
export function versionBadges(rows: readonly VersionRow[]): string[] {
  const audio = rows[0]?.audio;
  const quality = rows.find((row) => row.quality)?.quality;
  return [audio === UNNAMED_AUDIO ? null : audio, quality].filter((label) => typeof label === 'string');
}

/** `badge` is the quality, unless the title already says it. */
export function versionLines(row: VersionRow, hasSeveralSources: boolean) {
  const { audio, quality, stable, sourceName } = row;
  const source = hasSeveralSources ? sourceName : null;
  const detail = stable ? source : 'Source inaccessible';
  if (audio !== UNNAMED_AUDIO) return { title: audio, badge: quality, detail };
  return { title: quality ? `Qualité ${quality}` : 'Version', badge: null, detail };
}
