/*
 * Turns the state of downloads into the French lines the user reads: sizes, progress, holds,
 * failures and coming deletions. The functions are pure; the current time is passed in and texts
 * are returned, or null where there is nothing to say. Numbers are tied to their units by a narrow
 * no-break space, so a line never wraps between them.
 */
import { DAY_MS, HOUR_MS, NARROW_NO_BREAK_SPACE as NNBSP, quoted } from '@/core/base';
import type { DownloadFailReason, DownloadRow } from '@/core/store';
import type { DownloadExpiry } from './expiry';
import { GB } from './policy';
import type { DownloadHold } from './queue-rules';

const KB = 1000;
const MB = 1_000_000;

export const EXPIRY_NOTICE_TITLE = 'Téléchargement bientôt supprimé';

/**
 * The Record type demands a line for every hold, so a new hold doesn't compile until it has its
 * text. The two tables below work the same way.
 */
const HOLD_LINES: Record<DownloadHold, string> = {
  playback: 'En pause pendant la lecture',
  offline: 'En attente de connexion',
  wifi: 'En attente du Wi-Fi',
};

const FAILURE_LINES: Record<DownloadFailReason, string> = {
  unavailable: 'Le fournisseur ne livre pas ce fichier pour le moment.',
  quota: 'Pas assez de place dans l’espace réservé aux téléchargements.',
  space: 'Pas assez de place sur l’appareil.',
  network: 'La connexion a été coupée trop souvent.',
  unplayable: 'Ce fichier ne peut pas être lu hors connexion.',
  missing: 'Le fichier a disparu de l’appareil.',
};

const EXPIRY_REASONS: Record<DownloadExpiry['reason'], string> = {
  watched: 'Vu en entier : Ivro libère la place 24 h plus tard.',
  age: 'Ivro libère la place des téléchargements anciens.',
};

type Named = Pick<DownloadRow, 'kind' | 'title'>;

export function formatBytes(bytes: number): string {
  if (bytes >= 100 * GB) return `${Math.round(bytes / GB)}${NNBSP}Go`;
  // Rounds to tenths: 1,450,000,000 becomes 14.5, then 15, then "1,5". A whole number has no
  // decimal, so 2 GB reads "2".
  if (bytes >= GB) return `${String(Math.round(bytes / (GB / 10)) / 10).replace('.', ',')}${NNBSP}Go`;
  if (bytes >= MB) return `${Math.round(bytes / MB)}${NNBSP}Mo`;
  if (bytes >= KB) return `${Math.round(bytes / KB)}${NNBSP}Ko`;
  // A negative count reads as 0.
  return `${Math.round(Math.max(0, bytes))}${NNBSP}o`;
}

/** Stops at 99 %: a file that is still transferring isn't ready. */
export function progressLine(bytesDone: number, bytesTotal: number | null): string {
  // A total of 0 would make the division below meaningless, so it is treated like an unknown one.
  if (bytesTotal === null || bytesTotal <= 0) return formatBytes(bytesDone);
  // Multiplying first keeps whole percentages exact: 290 MB of 1 GB gives 29, where 0.29 * 100
  // would be floored to 28.
  const percent = Math.min(99, Math.floor((bytesDone * 100) / bytesTotal));
  return `${formatBytes(bytesDone)} sur ${formatBytes(bytesTotal)}${NNBSP}·${NNBSP}${percent}${NNBSP}%`;
}

export function holdLine(hold: DownloadHold | null): string | null {
  return hold && HOLD_LINES[hold];
}

export function failureLine(reason: DownloadFailReason | null): string {
  // A failure without a recorded reason reads as an unavailable file.
  return FAILURE_LINES[reason ?? 'unavailable'];
}

export function expiryLine(expiry: DownloadExpiry | null, now: number): string | null {
  if (!expiry) return null;
  const leftMs = expiry.at - now;
  if (leftMs <= 0) return 'Suppression imminente';
  if (leftMs < HOUR_MS) return 'Supprimé dans moins d’une heure';
  // Hours are rounded to the nearest, so 1.5 hours reads "2 h".
  if (leftMs < DAY_MS) return `Supprimé dans ${Math.round(leftMs / HOUR_MS)}${NNBSP}h`;
  // Days are rounded up: one millisecond over a day already reads "2 jours".
  const days = Math.ceil(leftMs / DAY_MS);
  return days === 1 ? 'Supprimé demain' : `Supprimé dans ${days} jours`;
}

export function expiryWhy(expiry: DownloadExpiry | null): string | null {
  return expiry && EXPIRY_REASONS[expiry.reason];
}

/** The line above the downloads in their last day. */
export function expiryWarning(rows: readonly Named[], day: 'aujourd’hui' | 'demain'): string {
  const [only] = rows;
  // An empty list takes the plural line with a count of 0, so the title below is read from an
  // existing row.
  if (!only || rows.length > 1) {
    return `${rows.length} téléchargements seront supprimés ${day} pour libérer de l’espace.`;
  }
  // Whatever isn't a movie is called an episode.
  const kind = only.kind === 'movie' ? 'film' : 'épisode';
  return `Votre ${kind} ${quoted(only.title)} sera supprimé ${day} pour libérer de l’espace.`;
}

export function expiryNotice(rows: readonly Named[]): string {
  // The pronoun follows the same split as the warning: "le" for exactly one row, "les" otherwise.
  return `${expiryWarning(rows, 'demain')} Touchez pour ${rows.length === 1 ? 'le' : 'les'} garder.`;
}

export function summaryLine(count: number, freedBytes: number): string {
  // French keeps the singular for 0 as well as 1, and the ending goes on the noun and both
  // participles.
  const s = count > 1 ? 's' : '';
  return `${count} téléchargement${s} supprimé${s}, ${formatBytes(freedBytes)} libéré${s}.`;
}
