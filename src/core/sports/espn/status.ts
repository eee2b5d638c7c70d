/*
 * Translates ESPN's status names, period numbers and clock texts into the app's status and French
 * labels. The three functions are independent of one another and keep no state. Unknown or
 * malformed input gives an upcoming status, or no label or clock, rather than an error.
 */
import { type MatchStatus, ordinal, type Sport } from '@/core/base';
import { DELAYED_NOTE, SUSPENDED_NOTE } from '@/core/sports/match-state';

const CALLED_OFF_NOTES = new Map([
  ['STATUS_POSTPONED', 'Reporté'],
  ['STATUS_CANCELED', 'Annulé'],
  ['STATUS_CANCELLED', 'Annulé'],
  ['STATUS_SUSPENDED', SUSPENDED_NOTE],
  ['STATUS_ABANDONED', 'Abandonné'],
  ['STATUS_FORFEIT', 'Forfait'],
]);

const FINAL_NOTES = new Map([
  ['STATUS_FINAL_AET', 'Après prolongation'],
  ['STATUS_FINAL_PEN', 'Aux tirs au but'],
]);

const EXTRA_TIME = 'Prolongation';
const SHOOT_OUT = 'Tirs au but';
/**
 * Accepts "67", "45'+2'" and "80+4", capturing the minutes and the added time apart.
 */
const MINUTES_PLAYED = /^(\d{1,3})'?(?:\+(\d{1,2})'?)?$/;
/**
 * Either minutes and seconds, "7:42", or seconds with tenths, "0.4".
 */
const TIME_LEFT = /^\d{1,2}(?::\d\d|\.\d)$/;

export function statusOf(name: string, state: string): { status: MatchStatus; note?: string } {
  // Looked up before the state is considered: a cancelled match may still be "in" and must not
  // show as live.
  const calledOff = CALLED_OFF_NOTES.get(name);
  if (calledOff) return { status: 'postponed', note: calledOff };
  if (name === 'STATUS_DELAYED') {
    return state === 'in'
      ? { status: 'live', note: 'Interrompu' }
      : { status: 'postponed', note: DELAYED_NOTE };
  }
  if (name === 'STATUS_HALFTIME') return { status: 'halftime' };
  if (state === 'in') return { status: 'live' };
  if (state !== 'post') return { status: 'upcoming' };
  // Reached only in the state "post", so a match whose name already says penalties stays live,
  // without a note, while it is "in".
  const note = FINAL_NOTES.get(name);
  return { status: 'finished', ...(note && { note }) };
}

export function periodLabel(sport: Sport, period: number | undefined): string | undefined {
  if (period === undefined || !Number.isInteger(period) || period < 1) return undefined;
  // "Mi-temps" and "période" are feminine, "quart-temps" and "set" masculine, which matters for
  // the first only: "1re" against "1er".
  const feminine = period === 1 ? '1re' : `${period}e`;
  const masculine = ordinal(period);
  switch (sport) {
    case 'football':
      if (period <= 2) return `${feminine} mi-temps`;
      return period <= 4 ? EXTRA_TIME : SHOOT_OUT;
    case 'rugby':
      return period <= 2 ? `${feminine} mi-temps` : EXTRA_TIME;
    case 'basket':
    case 'american-football':
      return period <= 4 ? `${masculine} quart-temps` : EXTRA_TIME;
    case 'hockey':
      if (period <= 3) return `${feminine} période`;
      return period === 4 ? EXTRA_TIME : SHOOT_OUT;
    case 'tennis':
      return `${masculine} set`;
    case 'handball':
    case 'volley':
      return `${feminine} période`;
  }
}

export function clockOf(sport: Sport, displayClock: string | undefined): string | undefined {
  const clock = displayClock?.trim();
  if (!clock || sport === 'tennis') return undefined;
  if (sport !== 'football' && sport !== 'rugby') return TIME_LEFT.test(clock) ? clock : undefined;
  // Without a match the empty array leaves `minutes` undefined. "80+4" is rewritten as "80'+4".
  const [, minutes, added] = MINUTES_PLAYED.exec(clock) ?? [];
  if (!minutes) return undefined;
  return added ? `${minutes}'+${added}` : `${minutes}'`;
}
