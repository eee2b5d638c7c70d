/*
 * Checks which channels an evening offers and how the line of followed teams reads. The search
 * runs against stub services, so each result comes from the rows in the table.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import type { DecoratedChannel, MatchChannelRow } from '@/core/library';
import { followLine } from './evening-texts';
import { findEveningChannels } from './find-evening-channels';

/**
 * The broadcaster alone decides `via`: with one, the row is a mere habit, without one, a programme
 * in the guide. The cast allows a channel with just the fields set here.
 */
function row(id: string, language: string, broadcaster: string | null = null): MatchChannelRow {
  const channel = { id, language, now: null, next: null } as DecoratedChannel;
  const via = broadcaster ? 'broadcaster' : 'programme';
  return {
    channel,
    via,
    language,
    inLanguage: true,
    programme: null,
    airing: false,
    replay: false,
    archiveDays: 0,
    broadcaster,
    multiplex: false,
  };
}

const [ENGLISH, FRENCH, USUAL] = [row('english', 'en'), row('french', 'fr'), row('usual', 'fr', 'DAZN')];

// In the first case the repeated French row is dropped, the broadcaster row is not listed, and
// French moves ahead of English. Since a channel in the user's language remains, no usual
// broadcaster is named.
test.each([
  [
    'the user’s language first, each channel once',
    [ENGLISH, FRENCH, FRENCH, USUAL],
    true,
    ['french', 'english'],
    null,
  ],
  ['no other language when those are hidden', [ENGLISH], false, [], 'Ligue 1+'],
  ['a usual broadcaster by name only', [ENGLISH, USUAL], true, ['english'], 'DAZN'],
])('the evening offers %s', async (_, mine, showOthers, ids, usual) => {
  const found = await findEveningChannels(
    {
      library: { matchNight: async () => [], guideChannels: async () => [] },
      matchFollow: { channels: async () => ({ mine, others: [], usual: 'Ligue 1+' }) },
    },
    { match: scoreboardMatch('Lens', 'Lille'), preferredLanguages: ['fr'], showOthers, now: 0 },
  );
  expect([found.channels.map(({ channel }) => channel.id), found.usual]).toEqual([ids, usual]);
});

test.each([
  [['Lens'], 0, 'Votre équipe : Lens'],
  [['Lens'], 1, 'Votre équipe : Lens · +1 autre'],
  [['Lens', 'Lille'], 2, 'Vos équipes : Lens et Lille · +2 autres'],
])('following %o with %d other matches reads "%s"', (labels, others, line) => {
  expect(followLine(labels, others)).toBe(line);
});
