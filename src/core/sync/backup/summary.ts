/*
 * Reduces a backup's payload to counts and flags, then words them in French for the user.
 * `summarize` makes the `BackupSummary` that the two other functions read, so they need neither
 * the payload nor its credentials.
 */
import { counted } from '@/core/base';
import type { SetupPayload } from './setup-payload';

export type BackupSummary = {
  sources: number;
  favorites: number;
  history: number;
  progress: number;
  watchlist: number;
  preferences: boolean;
  adultPin: boolean;
  picks: boolean;
  skippedFileSources: number;
};

/**
 * Preferences count as present unless they are null: an empty record still gives true.
 */
export function summarize(payload: SetupPayload): BackupSummary {
  return {
    sources: payload.sources.length,
    favorites: payload.favorites.length,
    history: payload.history.length,
    progress: payload.progress.length,
    watchlist: payload.watchlist.length,
    preferences: payload.preferences !== null,
    adultPin: payload.adultPin !== null,
    picks: payload.picks !== null,
    skippedFileSources: payload.skippedFileSources,
  };
}

export function summaryLines(summary: BackupSummary): string[] {
  const { progress, watchlist, skippedFileSources: skipped } = summary;
  const counts = [
    counted(summary.sources, 'source'),
    counted(summary.favorites, 'favori'),
    counted(summary.history, 'élément d’historique', 'éléments d’historique'),
  ];
  // The counts line is there even when they are all zero; the others become false when they have
  // nothing to tell, and the filter drops them. A backup with 3 progress entries and a PIN, but
  // nothing else optional, gives three lines: counts, progress, adult code.
  return [
    counts.join(', '),
    progress > 0 && counted(progress, 'reprise de lecture', 'reprises de lecture'),
    watchlist > 0 && `Liste « À regarder » : ${watchlist}`,
    summary.preferences && 'Préférences d’affichage et de langues',
    summary.adultPin && 'Code des contenus adultes',
    summary.picks && 'Joueur des Pronostics (pseudo et salons)',
    skipped > 0 &&
      `${counted(skipped, 'source fichier non incluse', 'sources fichier non incluses')} : réimportez le fichier M3U.`,
  ].filter((line) => line !== false);
}

/** What a restore will do about the adult code; null when the backup has none. */
export function adultPinNote(summary: BackupSummary, deviceHasPin: boolean, replace: boolean): string | null {
  if (!summary.adultPin) return null;
  // `replace` has no effect here, as there is no PIN on the device to replace.
  if (!deviceHasPin) return 'Le code adulte de la sauvegarde sera installé sur cet appareil.';
  return replace
    ? 'Le code adulte de cet appareil sera remplacé par celui de la sauvegarde.'
    : 'Le code adulte de cet appareil est conservé.';
}
