/*
 * Holds one room's members and builds the board that a given viewer may see. Predictions are not
 * stored here: `boardFor` asks its caller for them, once per member, and derives the records,
 * matches and entries from those same lists. Player ids are turned into refs before they go out.
 */
import { hashText } from '@test/stand-ins/random';
import { DAY_MS, uniqueBy } from '@/core/base';
import type { JoinedRoom } from '@/core/picks';
import { matchOf, type Prediction, recordOf, verdictOf } from './scoring';

const LIFE_MS = 30 * DAY_MS;

export class Room {
  /** Nicknames by player id. */
  readonly members = new Map<string, string>();
  /**
   * Player ids, checked when someone joins; removal from `members` alone would let them back in.
   */
  readonly kicked = new Set<string>();
  readonly expiresAt: number;

  constructor(
    readonly code: string,
    readonly creator: string,
    now: number,
  ) {
    this.expiresAt = now + LIFE_MS;
  }

  admit(player: string, nickname: string): JoinedRoom {
    // Admitting a member again changes the nickname but not the player count.
    this.members.set(player, nickname);
    return { code: this.code, expiresAt: this.expiresAt, nickname, players: this.members.size };
  }

  /** What the others know a player by. */
  refOf(player: string): string {
    // With the code in the hash, a player's ref depends on the room.
    return hashText(this.code + player).toString(36);
  }

  /** The others' predictions stay hidden until kick-off. */
  boardFor(viewer: string, predictionsOf: (player: string) => Prediction[], now: number) {
    const players = [...this.members].map(([id, nickname]) => ({
      id,
      nickname,
      predictions: predictionsOf(id),
    }));
    const games = players.flatMap(({ predictions }) => predictions.map(({ game }) => game));
    return {
      room: {
        code: this.code,
        expiresAt: this.expiresAt,
        players: players.length,
        creator: this.refOf(this.creator),
      },
      me: { ref: this.refOf(viewer), nickname: this.members.get(viewer), creator: viewer === this.creator },
      players: players.map(({ id, nickname, predictions }) => ({
        ref: this.refOf(id),
        nickname,
        ...recordOf(predictions, now),
      })),
      matches: uniqueBy(games, ({ id }) => id)
        .sort((a, b) => a.kickOff - b.kickOff)
        .map((game) => matchOf(game, now)),
      entries: players.flatMap(({ id, predictions }) =>
        predictions.flatMap((prediction) => {
          const { game, home, away, joker } = prediction;
          const match = matchOf(game, now);
          // Viewers see their own picks at any time.
          if (id !== viewer && !match.locked) return [];
          // Without a verdict, both fields are sent as null instead of being left out.
          const verdict = verdictOf(prediction, now) ?? { points: null, kind: null };
          return { match: match.id, ref: this.refOf(id), home, away, joker, ...verdict };
        }),
      ),
    };
  }
}
