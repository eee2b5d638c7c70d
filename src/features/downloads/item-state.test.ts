/*
 * Runs a status through `itemStateOf` and `downloadButtonLook` together, checking the percentage
 * and the short label. Zero progress in the queue gives no figure, and full progress stays at 99
 * until the download is completed.
 */
import { expect, test } from 'vitest';
import type { DownloadViewItem } from '@/core/downloads';
import { downloadButtonLook, itemStateOf } from './item-state';

test.each([
  ['queued', 0, null, 'En attente'],
  ['downloading', 1, 99, '99\u202f%'],
  ['downloading', null, null, 'Téléchargement'],
  ['completed', 1, 100, 'Téléchargé'],
  ['failed', 0.5, null, 'Réessayer'],
])('%s at %s', (status, progress, percent, short) => {
  const state = itemStateOf({ row: { status }, progress, hold: null } as DownloadViewItem);
  expect([state.percent, downloadButtonLook(state, 'Le Mans').short]).toEqual([percent, short]);
});
