/*
 * Checks the wording a source card derives from a source's state: its status label, its advice and
 * whether its episode count can be known. The tables pin down which condition wins when several
 * hold at once, so reordering the tests in the functions shows up here.
 */
import { expect, test } from 'vitest';
import { areEpisodesUnknown, sourceProblem, sourceStatus } from './source-status';

// Columns are status, last failure, extra facts, then the expected label and severity. The first
// row has a busy source still in error, and busy wins.
test.each([
  ['error', 'source-unavailable', { isBusy: true }, 'Synchronisation…', 'warn'],
  ['syncing', 'source-unavailable', {}, 'Synchronisation…', 'warn'],
  ['ok', null, {}, 'Active', 'ok'],
  ['ok', null, { isLocked: true }, 'À reconnecter', 'warn'],
  ['partial', 'vod-unavailable', {}, 'Films indisponibles', 'warn'],
  ['partial', 'epg-unavailable', {}, 'Guide indisponible', 'warn'],
  ['partial', 'source-unavailable', {}, 'Chaînes indisponibles', 'warn'],
  ['partial', 'source-unavailable', { isExpired: true }, 'Expiré', 'bad'],
  ['error', 'vod-unavailable', {}, 'Inaccessible', 'bad'],
  ['error', null, {}, 'Import interrompu', 'warn'],
] as const)(
  'a source in state %s after %s (%j) reads %s',
  (status, lastErrorKind, facts, label, severity) => {
    expect(sourceStatus({ status, lastErrorKind }, facts)).toEqual({ label, severity });
  },
);

// The patterns include the narrow no-break space that follows the opening guillemet. « Relire »
// stands in for the refresh button's label.
test.each([
  ['xtream', 'ok', null, true, /«\u202fModifier/],
  ['m3u-file', 'ok', null, true, /«\u202fRelire/],
  ['xtream', 'error', null, true, /«\u202fModifier/],
  ['xtream', 'error', null, false, /interrompu.*«\u202fRelire/],
  ['xtream', 'error', 'source-unavailable', false, /^La source ne répond pas/],
  ['xtream', 'partial', 'source-unavailable', false, /^$/],
] as const)(
  'a source (%s, %s, %s, locked: %s) is told to be mended by %s',
  (type, status, kind, isLocked, text) => {
    const source = { type, status, lastErrorKind: kind };
    // No problem is null, turned into empty text here so that the last row can match it with
    // `/^$/`.
    expect(sourceProblem(source, 'Relire', isLocked) ?? '').toMatch(text);
  },
);

test.each([
  [12, 0, true],
  [12, 3, false],
  [0, 0, false],
])(
  'of %i series and %i listed episodes, how many there are is unknown: %s',
  (series, episodes, isUnknown) => {
    expect(areEpisodesUnknown({ series, episodes })).toBe(isUnknown);
  },
);
