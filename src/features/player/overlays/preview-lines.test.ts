/*
 * Checks the four lines of a zap with both programmes known, with none, and with one or several
 * channels skipped.
 */
import { program } from '@test/support/store-rows';
import { expect, test, vi } from 'vitest';
import { previewLines } from './preview-lines';

// Only the formatting module is loaded in place of the whole UI.
vi.mock('@/ui', () => import('@/ui/text/format'));

/**
 * Local time, with months counted from 0: 5 January, 21:00.
 */
const AT_NINE = new Date(2026, 0, 5, 21).getTime();
const now = program('m6', 0, AT_NINE, { title: 'Le Journal' });
const next = program('m6', AT_NINE, AT_NINE + 1, { title: 'Capital' });

test.each([
  [{ now, next, skipped: 0 }, ['Le Journal', 'M6', 'Ensuite · 21:00 Capital', null]],
  [{ now: null, next: null, skipped: 1 }, ['M6', null, null, '1 chaîne en panne sautée']],
  [{ now, next: null, skipped: 3 }, ['Le Journal', 'M6', null, '3 chaînes en panne sautées']],
])('the lines of a zap (%#)', (event, [title, channel, following, skipped]) => {
  expect(previewLines({ name: 'M6', ...event })).toEqual({ title, channel, following, skipped });
});
