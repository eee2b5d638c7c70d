/*
 * Builds the list of sleep options, finds the one that matches the running timer, and words the
 * chip's label. The functions are pure: the time and the playback position come in as arguments,
 * so the caller must render again for the label to count down.
 */
import { MINUTE_MS, type PlayItem } from '@/core/base';
import type { SleepChoice, SleepState } from '@/core/playback';

const SLEEP_MINUTES = [15, 30, 60];

export type SleepOption = { key: string; label: string; choice: SleepChoice };

type Timing = { positionMs: number; durationMs: number | null; rate: number };

export function sleepOptions(
  kind: PlayItem['kind'],
  programmeEnd: number | null,
  now: number,
): SleepOption[] {
  const delays = SLEEP_MINUTES.map<SleepOption>((minutes) => ({
    key: `min-${minutes}`,
    label: `${minutes} min`,
    choice: { kind: 'minutes', minutes },
  }));
  if (kind !== 'live') {
    const label = kind === 'series-episode' ? 'Fin de l’épisode' : 'Fin du film';
    return [...delays, { key: 'item-end', label, choice: { kind: 'item-end' } }];
  }
  // An end that is unknown or already reached leaves a channel with the delays alone.
  if (programmeEnd === null || programmeEnd <= now) return delays;
  return [
    ...delays,
    { key: 'programme', label: 'Fin du programme', choice: { kind: 'at', atMs: programmeEnd } },
  ];
}

export function isSleepOption({ choice }: SleepOption, sleep: SleepState | null): boolean {
  const running = sleep?.choice;
  // Several options share this kind, so the minutes must match too. The other kinds appear once in
  // a list and match on the kind alone, whatever their atMs.
  if (choice.kind === 'minutes' && running?.kind === 'minutes') return choice.minutes === running.minutes;
  return choice.kind === running?.kind;
}

export function sleepChipLabel({ fading, endsAt }: SleepState, now: number, timing: Timing): string {
  if (fading) return 'Veille · arrêt imminent';
  const remainingMs = endsAt === null ? untilItemEnds(timing) : endsAt - now;
  if (remainingMs === null) return 'Veille · fin';
  return `Veille · ${Math.max(1, Math.ceil(remainingMs / MINUTE_MS))} min`;
}

function untilItemEnds({ positionMs, durationMs, rate }: Timing): number | null {
  // Turns media time into real time: 90 s left at rate 1.5 take 60 s. A rate of 0 counts as 1,
  // which avoids a division by zero, and a duration of null or 0 gives null.
  return durationMs ? (durationMs - positionMs) / (rate > 0 ? rate : 1) : null;
}
