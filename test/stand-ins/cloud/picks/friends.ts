import { parisDay } from '@test/stand-ins/paris-time';
import { Dice, hashText } from '@test/stand-ins/random';
import { momentOf, type Schedule } from '@test/stand-ins/scores';
import { HOUR_MS } from '@/core/base';
import type { Prediction } from './scoring';

/** A room that is always there, with friends who have played for three days. */
export const SAMPLE_ROOM_CODE = 'BAR234';

/** Nicknames, each with the share of scores that the friend gets exactly right. */
export const FRIENDS = new Map([
  ['Camille', 0.5],
  ['Yanis', 0.3],
  ['Élodie', 0.2],
  ['Tonton Michel', 0],
]);

const LEAGUES_PLAYED = new Set(['fra.1', 'uefa.champions']);

export function predictionsOfFriend(nickname: string, schedule: Schedule, now: number): Prediction[] {
  const today = parisDay(now);
  return [today - 2, today - 1, today].flatMap((day) =>
    schedule
      .on(day)
      .filter(({ competition, channels }) => LEAGUES_PLAYED.has(competition.league) && channels.length > 0)
      .map((game, index) => {
        const dice = new Dice(hashText(nickname), Number(game.id));
        const guess = dice.chance(FRIENDS.get(nickname) ?? 0)
          ? momentOf(game, game.end).score
          : { home: dice.whole(0, 3), away: dice.whole(0, 2) };
        const madeAt = Math.min(now, game.kickOff - HOUR_MS);
        return { ...guess, joker: index === nickname.length % 4, game, madeAt };
      }),
  );
}
