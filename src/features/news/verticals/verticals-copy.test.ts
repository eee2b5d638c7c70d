/*
 * Checks the wording of the tech and deal copy: which parts appear, in which order and with which
 * signs. The expected ages match the times passed as now, so 3 × HOUR_MS reads as three hours old.
 */
import { deal, story } from '@test/support/feed-items';
import { expect, test, vi } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { dealMeta, dealsAttribution, discountLabel, heatLabel, techMeta } from './verticals-copy';

// The copy needs only text helpers from the interface module, so the mock supplies the format
// module and no component has to load.
vi.mock('@/ui', () => import('@/ui/text/format'));

const from = (name: string, merchant: string | null = null) =>
  deal(name, { source: { id: name, name }, merchant });

test('a launch is out today for a day only', () => {
  const sources = [{ id: 'o', name: 'Octet', url: '' }];
  const launch = { ...story('a', { sources, translated: true }), image: null, launch: true, newsroom: false };
  expect(techMeta(launch, 3 * HOUR_MS)).toBe('Sorti aujourd’hui · Octet · il y a 3 h · traduit');
  expect(techMeta({ ...launch, translated: false }, 25 * HOUR_MS)).toBe('Octet · hier');
});

test('heat and discount are written with their sign, or not at all', () => {
  // Zero is a real heat but not a real discount: the first gives "0°", the second null.
  expect([245, 0, -12, null].map(heatLabel)).toEqual(['🔥 245°', '0°', '−12°', null]);
  expect([25, 0, null].map((discountPct) => discountLabel(deal('a', { discountPct })))).toEqual([
    '−25\u00a0%',
    null,
    null,
  ]);
});

test('deals name their merchant when they have one, and each source once', () => {
  expect(dealMeta(from('A', 'M'), 2 * HOUR_MS)).toBe('M · via A · il y a 2 h');
  expect(dealMeta(from('A'), 2 * HOUR_MS)).toBe('via A · il y a 2 h');
  // Source A appears twice but is named once, and an empty list leaves no dangling "de".
  expect(dealsAttribution([from('A'), from('A'), from('B')])).toMatch(/^Bons plans d’A et B\. «/);
  expect(dealsAttribution([])).toMatch(/^Bons plans\. «/);
});
