import { startScores } from '@test/stand-ins/scores';
import { expect, onTestFinished, test } from 'vitest';
import { EspnProvider } from './espn-provider';

async function setUp() {
  const scores = await startScores();
  onTestFinished(() => scores.close());
  return { scores, provider: new EspnProvider({ http: scores.http, now: Date.now }) };
}

// The single recorded request proves that the wrong sport and the badly written day were both
// turned down before anything was sent.
test('asks for a league under its own sport only, and for a well-written day only', async () => {
  const { scores, provider } = await setUp();
  expect(await provider.scoreboard('football', 'nba')).toEqual([]);
  await expect(provider.scoreboard('basket', 'nba', '2026-3-14')).rejects.toThrow('Not a day: 2026-3-14');
  expect(await provider.scoreboard('basket', 'nba', '2026-03-14')).toHaveLength(4);
  expect(scores.requests).toEqual(['/apis/site/v2/sports/basketball/nba/scoreboard?dates=20260314']);
});

// The status is null when the answer arrived but its body couldn't be parsed.
test.each([
  ['404', 'ESPN answered 404', 404],
  ['html', 'ESPN answered something that is not JSON', null],
] as const)('an answer spoilt by %s fails with %j', async (fault, message, status) => {
  const { scores, provider } = await setUp();
  scores.misbehave('*', fault);
  await expect(provider.scoreboard('rugby', '270559')).rejects.toMatchObject({
    name: 'SportsProviderError',
    message,
    status,
  });
});
