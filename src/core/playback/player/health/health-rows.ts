/*
 * Turns a health reading into labelled French rows, in display order, with each value already
 * formatted as text. A figure that the player did not give becomes UNKNOWN_VALUE, so the number of
 * rows stays the same.
 */
import { twoDigits } from '@/core/base';
import { splitDuration } from '@/core/playback/player/duration';
import type { EngineStats } from '@/core/playback/player/engine';
import type { PlayerHealth } from './stream-verdict';

const UNKNOWN_VALUE = 'inconnu';

export type HealthRow = { label: string; value: string };

const PLAYER_LABELS = new Map([
  ['avplayer', 'AVPlayer'],
  ['vlc', 'VLC'],
  ['exoplayer', 'ExoPlayer'],
  ['web-video', 'navigateur'],
  ['chromecast', 'Chromecast'],
]);

export function healthRows(health: PlayerHealth): HealthRow[] {
  return [
    { label: 'Lecteur', value: engineLabel(health.playerName) },
    { label: 'Résolution', value: formatResolution(health.stats) },
    { label: 'Débit', value: formatBitrate(health.stats?.bitrateKbps) },
    { label: 'Saccades (dernière minute)', value: String(health.stallsLastMinute) },
    { label: 'Saccades (au total)', value: String(health.stallsTotal) },
    { label: 'Images perdues', value: String(health.stats?.droppedFrames ?? UNKNOWN_VALUE) },
    { label: 'En lecture depuis', value: formatElapsed(health.playingForMs) },
    { label: 'Démarrage', value: formatStartup(health.startupMs) },
  ];
}

function engineLabel(playerName: string | null): string {
  // Null turns into an empty string, which is not a key, so it ends as unknown like an unlisted
  // name.
  return PLAYER_LABELS.get(playerName ?? '') ?? UNKNOWN_VALUE;
}

function formatResolution(stats: EngineStats | null): string {
  // One dimension alone is not shown: a width of 720 without a height gives the unknown value.
  if (stats?.videoWidth === undefined || stats.videoHeight === undefined) return UNKNOWN_VALUE;
  return `${stats.videoWidth} × ${stats.videoHeight}`;
}

function formatBitrate(kbps: number | undefined): string {
  if (kbps === undefined) return UNKNOWN_VALUE;
  return kbps >= 1000 ? `${inThousands(kbps)} Mb/s` : `${Math.round(kbps)} kb/s`;
}

function formatElapsed(ms: number | null): string {
  if (ms === null) return UNKNOWN_VALUE;
  // The split has already rounded to seconds, so 59,500 ms reads "1 min 00 s".
  const { hours, minutes, seconds } = splitDuration(ms);
  if (hours > 0) return `${hours} h ${twoDigits(minutes)} min`;
  return minutes > 0 ? `${minutes} min ${twoDigits(seconds)} s` : `${seconds} s`;
}

function formatStartup(ms: number | null): string {
  if (ms === null) return UNKNOWN_VALUE;
  // The unit is chosen before rounding, so 999.6 reads "1000 ms" while 1000 reads "1,0 s".
  return ms < 1000 ? `${Math.round(ms)} ms` : `${inThousands(ms)} s`;
}

// Rounds whole tenths: `toFixed` rounds some exact halves down (1.15 gives "1.1").
function inThousands(value: number): string {
  // Serves kilobits to megabits and milliseconds to seconds alike: 1150 gives 12 tenths, hence
  // "1,2".
  const tenths = Math.round(value / 100);
  return `${Math.floor(tenths / 10)},${tenths % 10}`;
}
