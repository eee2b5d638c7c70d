import { fixturesBetween } from '@test/stand-ins/fixtures';
import type { Play } from '@test/stand-ins/scores/plays';
import { type Game, matchIdOf } from '@test/stand-ins/scores/schedule';
import { type Team, TOP_14 } from '@test/stand-ins/teams';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import type { SamplePhone } from './sample';
import { driveWorldClock } from './world-clock';

/** The clubs that Ivro calls otherwise than the score service. */
const OWN_NAMES: Record<string, string> = { Lyon: 'OL', Marseille: 'OM' };

export type MatchDay = {
  game: Game;
  /** The match as its card names it: "Lens contre OL". */
  versus: string;
  /** Moves the app's clock and the services' together, to that many minutes after the kick-off. */
  goToMinute(minute: number): Promise<void>;
};

/** Takes the next Ligue 1 match of the sample's guide, and has it played as `plays` says. */
export async function startMatchDay(phone: SamplePhone, plays: Play[]): Promise<MatchDay> {
  const { cloud, scores } = phone.world;
  const from = cloud.now() + HOUR_MS;
  const fixture = fixturesBetween(from, from + DAY_MS).find(
    ({ competition, channels, home }) =>
      competition.league === 'fra.1' && channels.length > 0 && !isAlsoRugbyClub(home),
  );
  const game = fixture && scores.schedule.find(matchIdOf(fixture));
  if (!game) throw new Error('The guide announces no Ligue 1 match');
  game.plays = plays;
  const clock = await driveWorldClock(phone);

  return {
    game,
    versus: `${nameOf(game.home)} contre ${nameOf(game.away)}`,
    goToMinute: (minute) => clock.advance(game.kickOff + minute * MINUTE_MS - cloud.now()),
  };
}

export async function followTeam(phone: SamplePhone, name: string): Promise<void> {
  const { page } = phone;
  await phone.goto('/envies');
  await page.getByLabel('Ajouter une envie').fill(name);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: /, Club$/ }).waitFor();
}

function nameOf({ shortName }: Team): string {
  return OWN_NAMES[shortName] ?? shortName;
}

/** Following "Toulouse" follows both clubs, and on some days the rugby match would take the evening. */
function isAlsoRugbyClub({ guideName }: Team): boolean {
  return TOP_14.some((club) => club.guideName === guideName);
}
