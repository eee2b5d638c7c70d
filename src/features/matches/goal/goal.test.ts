/*
 * Checks which goals get celebrated over a series of scores, that confetti is repeatable for a
 * given seed, and that its colours hold no duplicates. The spotter runs with the real
 * `celebrationFor`, so the goal keys expected here come from that function.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test, vi } from 'vitest';
import { hashString, type LiveMatch } from '@/core/base';
import { celebrationFor } from '@/core/sports';
import type { Interest } from '@/core/store';
import { confettiPieces, goalColors } from './confetti-pieces';
import { GoalSpotter } from './goal-spotter';

// Replaces the whole UI barrel with its colour module, so that these tests load no React Native
// components.
vi.mock('@/ui', () => import('@/ui/color/rgb'));

const LENS: Interest = {
  id: 'lens',
  kind: 'team',
  label: 'Lens',
  terms: [],
  notify: false,
  adult: false,
  createdAt: 0,
};

test('a followed side’s goal is celebrated once, even when taken back and given again', () => {
  const goals = new GoalSpotter<LiveMatch>();
  const see = ([home, away]: number[]) => {
    const side = (name: string, score?: number) => ({ name, shortName: name, score });
    const match = scoreboardMatch(side('Lens', home), side('Lille', away), { id: 'm', status: 'live' });
    // The nested `[]` turns a missing celebration into an empty list for the spotter. The last one
    // makes `flatMap` drop the readings that celebrate nothing.
    return goals.see(match, (...pair) => [celebrationFor(...pair, [LENS], 0) ?? []].flat())?.key ?? [];
  };
  // The first reading has nothing before it, so 1-0 is silent. 2-0 is celebrated, then taken back;
  // its return has a known key. 2-1 is a goal for Lille, which isn't followed, and 3-1 is new.
  const scores = [
    [1, 0],
    [2, 0],
    [1, 0],
    [2, 0],
    [2, 1],
    [3, 1],
  ];
  expect(scores.flatMap(see)).toEqual(['m:goal:2-0', 'm:goal:3-1']);
});

test('a seed always gives the same confetti, and reduced motion none', () => {
  const burst = { colors: [], seed: hashString('abc'), reduced: false };
  const pieces = confettiPieces(burst);
  expect(pieces).toHaveLength(40);
  expect(pieces[0]).toEqual({
    id: 0,
    color: '#ff5d73',
    x: expect.closeTo(0.6596, 3),
    delay: expect.closeTo(0.0008, 3),
    sway: expect.closeTo(22.36, 1),
    spin: expect.closeTo(317.57, 1),
    size: 10,
    speed: expect.closeTo(1.2018, 3),
    round: false,
  });
  expect(confettiPieces({ ...burst, reduced: true })).toEqual([]);
});

test('confetti takes each of the scorer’s colours once', () => {
  const match = scoreboardMatch(
    { name: 'Brest', shortName: 'Brest', color: '#E30613', altColor: '#FFFFFF' },
    'Lille',
  );
  // The side's white and the fixed white differ in case, and become one entry once lowercased.
  expect(goalColors(match, 'home')).toEqual(['#e30613', '#ffffff', '#ffd84d']);
});
