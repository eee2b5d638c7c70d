/*
 * Checks the filters, the order, the status lines and the buttons of the downloads list on
 * hand-made items, without a store or a service. The first table filters and then sorts one mixed
 * list, while the second reads a card's line and its button labels together for each status.
 */
import { describe, expect, test } from 'vitest';
import { DAY_MS } from '@/core/base';
import { type DownloadViewItem, GB } from '@/core/downloads';
import type { DownloadRow, DownloadStatus } from '@/core/store';
import { cardButtons } from './card-buttons';
import { filterItems, sortItems, statusLine } from './list-rules';

/**
 * The rules take the time as an argument, so a fixed value is enough and no clock has to be faked.
 */
const NOW = 100 * DAY_MS;

const ROW: DownloadRow = {
  itemId: 'film',
  kind: 'movie',
  seriesId: null,
  season: null,
  episode: null,
  title: 'Cobalt',
  subtitle: null,
  artworkUrl: null,
  variantId: 'main:1',
  sourceId: 'main',
  locator: 'http://provider/1.mp4',
  headers: null,
  container: 'mp4',
  fileName: 'film.mp4',
  status: 'queued',
  bytesTotal: 2 * GB,
  bytesDone: GB / 2,
  failReason: null,
  attempts: 0,
  kept: false,
  queuedAt: 0,
  completedAt: null,
  watchedAt: null,
  expiredAt: null,
  dueAt: null,
  warnedAt: null,
  freedBytes: null,
  adult: false,
};

/**
 * Lays the given row fields and live values over defaults. The live bytesDone is 1 GB but the
 * row's is half of that, so the expected text shows which one was read: 1 Go while downloading or
 * paused, 500 Mo once completed.
 */
function item(row: Partial<DownloadRow>, live: Partial<DownloadViewItem> = {}): DownloadViewItem {
  const unknown = { progress: null, hold: null, expiry: null, expiryLine: null, expiryWhy: null };
  return { ...unknown, artworkUri: null, bytesDone: GB, row: { ...ROW, ...row }, ...live };
}

describe('the list', () => {
  // Without leftMs the item has no expiry, and a negative one puts its deletion in the past.
  const ready = (itemId: string, queuedAt: number, leftMs?: number) =>
    item(
      { itemId, queuedAt, status: 'completed' },
      { expiry: leftMs === undefined ? null : { at: NOW + leftMs, reason: 'age' } },
    );
  // In the reverse of the expected order, so that a list left unsorted fails.
  const statuses: DownloadStatus[] = ['expired', 'failed', 'paused', 'queued', 'downloading'];
  // 'soon' lies exactly on the three-day limit and 'later' one millisecond past it, which pins the
  // comparison as inclusive.
  const items = [
    ready('kept-last', 2),
    ready('kept-first', 1),
    ready('later', 3, 3 * DAY_MS + 1),
    ready('soon', 4, 3 * DAY_MS),
    ready('overdue', 5, -1),
    ...statuses.map((status) => item({ itemId: status, status })),
  ];

  test.each([
    ['all', 'downloading queued paused failed overdue soon later kept-first kept-last expired'],
    ['ready', 'overdue soon later kept-first kept-last'],
    ['ongoing', 'downloading queued paused failed'],
    ['soon', 'overdue soon'],
  ] as const)('under "%s" reads %s', (filter, ids) => {
    expect(sortItems(filterItems(items, filter, NOW)).map(({ row }) => row.itemId)).toEqual(ids.split(' '));
  });
});

// "_" stands for the narrow no-break space.
test.each([
  [item({ status: 'downloading' }), '1_Go sur 2_Go_·_50_%', ['Pause', 'Annuler']],
  [item({ status: 'queued' }), 'En attente', ['Pause', 'Annuler']],
  [item({ status: 'queued' }, { hold: 'wifi' }), 'En attente du Wi-Fi', ['Annuler']],
  [item({ status: 'paused', bytesTotal: null }), 'En pause_·_1_Go', ['Reprendre', 'Annuler']],
  [item({ status: 'completed', kept: true }), 'Prêt hors connexion_·_500_Mo', ['Gardé', 'Supprimer']],
  [
    item({ status: 'failed', failReason: 'space' }),
    'Pas assez de place sur l’appareil.',
    ['Réessayer', 'Supprimer'],
  ],
  [
    item({ status: 'expired', freedBytes: GB }),
    'Supprimé pour libérer de l’espace_·_1_Go libérés',
    ['Télécharger', 'Retirer'],
  ],
])('a card says where it stands, and offers what can be done there (%#)', (shown, line, labels) => {
  expect(statusLine(shown)).toBe(line.replaceAll('_', '\u202f'));
  // The row brings title, status and kept; isHeldBack is derived from the hold just as cardFaceOf
  // does it.
  expect(cardButtons({ ...shown.row, isHeldBack: shown.hold !== null }).map(({ label }) => label)).toEqual(
    labels,
  );
});
