/*
 * Tests the mood suggestions from loaded items to final picks, with fake sources and a fake AI.
 * Some tests hand items straight to MoodService; those about programmes on air go through
 * createMoodService, so that loading and merging run too. The clock stands at 0, which fixes the
 * seed and with it the order. The last table checks the parts of the day.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { program } from '@test/support/store-rows';
import { expect, test, vi } from 'vitest';
import type { MoodAnswer } from '@/core/cloud/ai/client/answers';
import type { Program } from '@/core/store';
import type { MoodItem } from './mood-items';
import { createMoodService, MoodService } from './mood-service';
import { partOfDay } from './moods';

/**
 * The key equals the title, so the picks can be read by title. Rank 0 is the best place.
 */
function item(title: string, genres: string[], fields: Partial<MoodItem> = {}): MoodItem {
  return {
    key: title,
    kind: 'movie',
    title,
    year: null,
    genres,
    plot: null,
    rank: 0,
    poster: null,
    channel: null,
    ...fields,
  };
}

/**
 * With no answer given the AI replies null, which leaves all picks to the local code.
 */
async function suggest(items: MoodItem[], answer: MoodAnswer | null = null) {
  const ai = { mood: vi.fn(async () => answer) };
  const suggestion = await new MoodService({ load: async () => items, ai, now: () => 0 }).suggest('comedy');
  return { ai, source: suggestion?.source, picks: suggestion?.picks.map(({ title, why }) => [title, why]) };
}

/** The titles that are suggested, each programme being on a channel of its own. */
async function suggestOnAir(moodId: string, programmes: Pick<Program, 'title' | 'category'>[]) {
  // All programmes share the same start and end, so only their titles and categories can keep them
  // apart.
  const onAirForYou = async () =>
    programmes.map((fields, place) => ({
      channel: decoratedChannel(`Chaîne ${place}`),
      program: program(`Chaîne ${place}`, 0, 1, fields),
      reason: '',
    }));
  const sources = { vod: { list: async () => [] }, library: { onAirForYou } };
  const moods = createMoodService({ ...sources, ai: { mood: async () => null }, now: () => 0 });
  return (await moods.suggest(moodId))?.picks.map(({ title }) => title);
}

/**
 * Neighbours differ by 0.25 in rank, which is 0.5 points at the comedy weight of 2. Jitter can
 * shift them by 0.4 at most, so the order is C0 to C5 for any seed.
 */
const COMEDIES = [0, 1, 2, 3, 4, 5].map((place) => item(`C${place}`, ['Comédie'], { rank: place / 4 }));

test('local picks vary their kinds, and five candidates are too few for the AI', async () => {
  const { ai, picks } = await suggest([
    ...COMEDIES.slice(0, 4),
    item('Sketch', [], { kind: 'channel', rank: 1 }),
  ]);
  // Sketch scores lowest, with 2 points for a keyword against 3 for a genre. It still beats C2 to
  // the third place, because only two picks of a kind go first.
  expect(picks).toEqual([
    ['C0', 'Pour rire un bon coup · Comédie.'],
    ['C1', 'Pour rire un bon coup · Comédie.'],
    ['Sketch', 'Pour rire un bon coup : en direct maintenant.'],
  ]);
  expect(ai.mood).not.toHaveBeenCalled();
});

test('what has nothing to do with the mood tops the picks up, but never an avoided or adult genre', async () => {
  const { picks } = await suggest([
    item('Peur', ['Comédie', 'Horreur']),
    item('Nuit', ['Comédie', 'Adultes']),
    item('Drame', ['Drame'], { year: 1999 }),
  ]);
  // Drame matches neither a genre nor a keyword of the mood, so it enters through the relaxed
  // selection. The two others stay out even though places remain free.
  expect(picks).toEqual([['Drame', 'Très bien noté dans votre catalogue (1999).']]);
});

test('the AI’s usable picks lead, and local ones fill in', async () => {
  // Six items are sent, so "t9" doesn't exist. The second "t1" repeats C0 and is dropped, which
  // leaves one AI pick and two places to fill.
  const answer = {
    picks: [
      { id: 't9', why: 'Inconnu' },
      { id: 't1', why: 'a'.repeat(150) },
      { id: 't1', why: 'Encore' },
    ],
  };
  const { source, picks } = await suggest(COMEDIES, answer);
  expect(source).toBe('ai');
  expect(picks).toEqual([
    ['C0', `${'a'.repeat(139)}…`],
    ['C1', expect.any(String)],
    ['C2', expect.any(String)],
  ]);
});

test('a programme on air is avoided for any of its genres', async () => {
  const picks = await suggestOnAir('comedy', [
    { title: 'Horreur', category: 'Film, Horreur' },
    { title: 'Aventure', category: 'Film, Aventure' },
  ]);
  // "Horreur" is only the second part of its category, yet it is enough to shut the programme out.
  expect(picks).toEqual(['Aventure']);
});

test('a match on two channels is one idea', async () => {
  const picks = await suggestOnAir('sport', [
    { title: 'PSG - OM', category: null },
    { title: 'Football : PSG / OM', category: 'Football' },
    { title: 'Nantes - Lille', category: 'Football' },
  ]);
  // The merged match carries the title of its first showing. Sorting keeps the test to which ideas
  // come back, not their order.
  expect(picks?.sort()).toEqual(['Nantes - Lille', 'PSG - OM']);
});

// The hours sit on the edges: 4 is the last hour of the night, and the others each open a new
// part.
test.each([
  [4, 'nuit'],
  [5, 'matin'],
  [12, 'après-midi'],
  [18, 'soir'],
  [23, 'nuit'],
])('%i o’clock is %s', (hour, part) => {
  expect(partOfDay(new Date(2026, 0, 1, hour).getTime())).toBe(part);
});
