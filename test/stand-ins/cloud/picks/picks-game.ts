/*
 * Plays the prediction game in memory, behind the picks routes. `signed` checks the body and the
 * player id, `inRoom` adds the search for a room that has not expired, and only then does a method
 * such as `join` or `kick` run. Rooms hold members while predictions are kept per player, so one
 * pick shows on the boards of several rooms. The invented friends have no stored picks: theirs are
 * worked out from the schedule at each request.
 */
import type { Reply, Route, Routes } from '@test/stand-ins/cloud/route';
import { parisDay } from '@test/stand-ins/paris-time';
import { Dice } from '@test/stand-ins/random';
import type { Schedule } from '@test/stand-ins/scores';
import { isRecord } from '@/core/base';
import { isPlayerId, MAX_PICK_SCORE, ROOM_CODE_ALPHABET, ROOM_CODE_LENGTH } from '@/core/picks';
import { FRIENDS, predictionsOfFriend, SAMPLE_ROOM_CODE } from './friends';
import { Room } from './room';
import { matchOf, type Prediction } from './scoring';

/**
 * Each error code has its HTTP status first, then the text for the player. `as const` keeps the
 * pairs as tuples and lets `refuse` accept these codes alone.
 */
const REFUSALS = {
  bad_request: [400, 'La demande est incomplète.'],
  unknown_match: [400, 'Ce match est inconnu.'],
  unknown_room: [404, 'Aucun salon ne porte ce code.'],
  expired: [410, 'Ce salon a expiré.'],
  not_member: [403, 'Vous ne faites pas partie de ce salon.'],
  kicked: [403, 'Vous avez été exclu de ce salon.'],
  not_creator: [403, 'Seul le créateur du salon peut exclure un joueur.'],
  nickname_taken: [409, 'Ce pseudo est déjà pris dans ce salon.'],
  locked: [409, 'Trop tard : le coup d’envoi a été donné.'],
  joker_spent: [409, 'Votre joker du jour est déjà joué.'],
} as const;

const DONE: Reply = { json: { ok: true } };

type Call = Record<string, unknown> & { player: string; now: number };

/** Keeps the rooms, locks the picks at kick-off and scores them from the schedule's matches. */
export class PicksGame {
  readonly rooms = new Map<string, Room>();
  /** By player id: a prediction counts in every room of its player. */
  private readonly predictions = new Map<string, Prediction[]>();

  /**
   * The handlers are wrapped while the fields are being set, so they must read the schedule when
   * called and not before.
   */
  readonly routes: Routes = {
    'POST /v1/picks/room': signed((call) => this.create(call)),
    'POST /v1/picks/join': this.inRoom((room, call) => this.join(room, call), 'unknown_room'),
    'POST /v1/picks/pick': signed((call) => this.pick(call)),
    'POST /v1/picks/leave': this.inRoom((room, { player }) => {
      // The player's predictions stay, as they still count in other rooms and after a return to
      // this one.
      room.members.delete(player);
      return DONE;
    }),
    'POST /v1/picks/kick': this.inRoom((room, call) => this.kick(room, call)),
    'POST /v1/picks/forget': signed(({ player }) => {
      for (const room of this.rooms.values()) room.members.delete(player);
      this.predictions.delete(player);
      return DONE;
    }),
    'POST /v1/picks/board': this.inRoom((room, { player, now }) =>
      room.members.has(player)
        ? { json: room.boardFor(player, (member) => this.predictionsOf(member, now), now) }
        : refuse('not_member'),
    ),
  };

  constructor(private readonly schedule: Schedule) {}

  private create({ player, nickname, now }: Call): Reply {
    if (typeof nickname !== 'string' || !nickname) return refuse('bad_request');
    // The app still knows the rooms of earlier runs, by their codes.
    const dice = new Dice(now, this.rooms.size);
    // The number of rooms is part of the seed, so two rooms created in the same millisecond, with
    // 0 and then 1 already there, draw from different seeds.
    const code = Array.from({ length: ROOM_CODE_LENGTH }, () => dice.pick([...ROOM_CODE_ALPHABET])).join('');
    const room = new Room(code, player, now);
    this.rooms.set(code, room);
    return { json: room.admit(player, nickname) };
  }

  private join(room: Room, { player, nickname }: Call): Reply {
    if (typeof nickname !== 'string' || !nickname) return refuse('bad_request');
    if (room.kicked.has(player)) return refuse('kicked');
    // The player's own entry is skipped, so joining again under the same nickname works, and a new
    // nickname replaces the old one.
    const isTaken = [...room.members].some(([other, name]) => other !== player && name === nickname);
    return isTaken ? refuse('nickname_taken') : { json: room.admit(player, nickname) };
  }

  private pick({ player, match, home, away, joker, now }: Call): Reply {
    if (!isScore(home) || !isScore(away) || typeof joker !== 'boolean') return refuse('bad_request');
    const game = this.schedule.find(String(match));
    if (!game) return refuse('unknown_match');
    if (matchOf(game, now).locked) return refuse('locked');

    // Leaving out this game makes a second pick replace the first, and lets its joker be set again
    // without clashing with itself.
    const others = this.predictionsOf(player, now).filter((other) => other.game.id !== game.id);
    const jokerHolder = others.find(
      (other) => other.joker && parisDay(other.game.kickOff) === parisDay(game.kickOff),
    );
    // One joker per Paris day, judged by kick-off. If it sits on a game that is still open, it
    // moves to the new one; once that game is locked, the pick is refused before anything changes.
    if (joker && jokerHolder) {
      if (matchOf(jokerHolder.game, now).locked) return refuse('joker_spent');
      // This alters the stored prediction itself, so it must come after the last refusal.
      jokerHolder.joker = false;
    }
    const all = [...others, { game, home, away, joker, madeAt: now }];
    this.predictions.set(
      player,
      all.sort((a, b) => a.game.kickOff - b.game.kickOff),
    );
    return { json: { match: matchOf(game, now) } };
  }

  private kick(room: Room, { player, target }: Call): Reply {
    if (player !== room.creator) return refuse('not_creator');
    // Callers know the others only by their `refOf` hash, so each member's is computed and
    // compared. Creators cannot name themselves.
    const kicked = [...room.members.keys()].find(
      (member) => member !== player && room.refOf(member) === target,
    );
    if (!kicked) return refuse('bad_request');
    room.members.delete(kicked);
    room.kicked.add(kicked);
    return DONE;
  }

  private predictionsOf(player: string, now: number): Prediction[] {
    return FRIENDS.has(player)
      ? predictionsOfFriend(player, this.schedule, now)
      : (this.predictions.get(player) ?? []);
  }

  /** Rooms end with the service. Whoever names an unknown one without joining it was in it before. */
  private inRoom(
    handle: (room: Room, call: Call) => Reply,
    absent: keyof typeof REFUSALS = 'expired',
  ): Route {
    return signed((call) => {
      // The sample room opens at the first call that names it, and its lifetime runs from then.
      if (call.code === SAMPLE_ROOM_CODE && !this.rooms.has(SAMPLE_ROOM_CODE)) this.openSampleRoom(call.now);
      const room = this.rooms.get(String(call.code));
      if (!room) return refuse(absent);
      return call.now >= room.expiresAt ? refuse('expired') : handle(room, call);
    });
  }

  /** A friend's id is their nickname, which no caller can sign with. */
  private openSampleRoom(now: number): void {
    const [creator = ''] = FRIENDS.keys();
    const room = new Room(SAMPLE_ROOM_CODE, creator, now);
    for (const friend of FRIENDS.keys()) room.admit(friend, friend);
    this.rooms.set(room.code, room);
  }
}

function signed(handle: (call: Call) => Reply): Route {
  // The checked player and the server's `now` come after the spread, so a `now` in the body cannot
  // replace the clock.
  return ({ json, now }) =>
    isRecord(json) && isPlayerId(json.player)
      ? handle({ ...json, player: json.player, now })
      : refuse('bad_request');
}

function refuse(error: keyof typeof REFUSALS): Reply {
  const [status, reason] = REFUSALS[error];
  return { status, json: { error, reason } };
}

function isScore(value: unknown): value is number {
  return typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= MAX_PICK_SCORE;
}
