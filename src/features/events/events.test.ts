/*
 * Checks the French wording of event dates, distances and prices, then how eventGroups splits a
 * ranked list under a chip. Every label is computed against one fixed Wednesday at 10 h, so the
 * results don't depend on the day of the run.
 */
import { nearbyEvent } from '@test/support/feed-items';
import { expect, test, vi } from 'vitest';
import type { EventKind } from '@/core/cloud';
import { distanceLabel, eventDateLabel, longDate, priceLabel } from './event-copy';
import { eventGroups } from './event-groups';

// The formatting module stands in for the whole of '@/ui' here.
vi.mock('@/ui', () => import('@/ui/text/format'));

/**
 * Months count from zero, so 5 is June. A day past 30 rolls over: june(35, 21) is 5 July at 21 h.
 */
const june = (day: number, hour: number, minute = 0) => new Date(2025, 5, day, hour, minute).getTime();
const WEDNESDAY = june(4, 10);

test.each([
  [june(3, 21), 'Mar. 3 juin · 21 h'],
  [june(4, 9), 'Aujourd’hui · 9 h'],
  [june(4, 18, 30), 'Ce soir · 18 h 30'],
  [june(4, 14), 'Aujourd’hui · 14 h'],
  [june(5, 9, 5), 'Demain · 9 h 05'],
  [june(10, 0), 'Mardi · 0 h'],
  [june(11, 21), 'Mer. 11 juin · 21 h'],
  [june(35, 21), 'Sam. 5 juil. · 21 h'],
])('%d reads "%s" on a Wednesday morning', (start, label) => {
  expect(eventDateLabel(start, WEDNESDAY)).toBe(label);
});

test('dates, distances and prices are written as people say them', () => {
  expect(longDate(june(14, 21))).toBe('samedi 14 juin 2025');
  expect([4.99, 5, 19.6, 24.9, 25].map(distanceLabel)).toEqual([
    'tout près',
    'à 5 km',
    'à 20 km',
    'à 20 km',
    'à 30 km',
  ]);
  expect([undefined, 0, 15, 12.5].map(priceLabel)).toEqual([null, 'Gratuit', 'dès 15 €', 'dès 12,50 €']);
});

test.each([
  ['all', { 'Vos envies': ['idole', 'comique'], 'Cette semaine': ['rock', 'cirque'] }],
  ['concert', { 'Vos envies': ['idole'], 'Cette semaine': ['rock'] }],
  ['sport', {}],
] as const)('the chip %s shows followed events once, above the others', (chip, expected) => {
  // Each event starts on Thursday 5 June, the day after WEDNESDAY, so the ones not followed fall
  // under 'Cette semaine'.
  const item = (id: string, kind: EventKind, followed: string | null) => ({
    event: nearbyEvent(id, { kind, startsAt: june(5, 20) }),
    distanceKm: 1,
    followed,
  });
  const ranked = [
    item('idole', 'concert', 'Idole'),
    item('comique', 'humour', 'Comique'),
    item('rock', 'concert', null),
    item('cirque', 'spectacle', null),
  ];
  const groups = eventGroups(ranked, chip, WEDNESDAY).map(({ title, items }) => [
    title,
    items.map(({ event }) => event.id),
  ]);
  // Comparing entries rather than objects checks the order of the groups too, and 'sport' must
  // give no group at all.
  expect(groups).toEqual(Object.entries(expected));
});
