/*
 * Turns each action of the picks game into one POST to the cloud service and its answer into a
 * PicksOutcome. The public methods just name the action, list its fields and say how to read a
 * success; the private call does the rest. It reads the endpoint anew each time, so a changed
 * setting takes effect at the next call.
 */
import { isRecord, orNull } from '@/core/base';
import type { EndpointReader } from '@/core/device';
import { callCloud, type HttpClient } from '@/core/sources';
import { failure, failureOfAnswer, type PicksOutcome } from './wire/failures';
import { parseBoard, parseMatch, parseRoomJoined } from './wire/parse-answers';
import type { JoinedRoom, MatchPick, PicksBoard, PicksMatch } from './wire/records';

const PICKS_TIMEOUT_MS = 15_000;

type Fields = Record<string, unknown>;

/** The picks rooms of the cloud service. Never rejects, and logs nothing: every call carries the player id. */
export class PicksClient {
  constructor(
    private readonly http: HttpClient,
    private readonly endpoint: EndpointReader,
  ) {}

  /**
   * Null both when no endpoint is set and when reading it fails.
   */
  async baseUrl(): Promise<string | null> {
    return (await orNull(this.endpoint))?.baseUrl ?? null;
  }

  createRoom(player: string, nickname: string): Promise<PicksOutcome<{ room: JoinedRoom }>> {
    return this.call('room', { player, nickname }, readRoom);
  }

  joinRoom(player: string, nickname: string, code: string): Promise<PicksOutcome<{ room: JoinedRoom }>> {
    return this.call('join', { player, nickname, code }, readRoom);
  }

  /** A pick names no room: it counts in every room of the player. */
  sendPick(
    player: string,
    matchId: string,
    home: number,
    away: number,
    joker = false,
  ): Promise<PicksOutcome<{ match: PicksMatch; pick: MatchPick }>> {
    // The outcome returns this same object, so the pick reported back is the one sent; only the
    // match is read from the answer.
    const pick = { home, away, joker };
    return this.call('pick', { player, match: matchId, ...pick }, (answer) => {
      const match = parseMatch(answer.match);
      return match && { match, pick };
    });
  }

  leave(player: string, code: string): Promise<PicksOutcome> {
    return this.call('leave', { player, code }, readNothing);
  }

  kick(player: string, code: string, target: string): Promise<PicksOutcome> {
    return this.call('kick', { player, code, target }, readNothing);
  }

  forget(player: string): Promise<PicksOutcome> {
    return this.call('forget', { player }, readNothing);
  }

  board(player: string, code: string): Promise<PicksOutcome<{ board: PicksBoard }>> {
    return this.call('board', { player, code }, (answer) => {
      const board = parseBoard(answer);
      return board && { board };
    });
  }

  /**
   * Failures are sorted by how far the call got: no endpoint or no post gives 'unconfigured', no
   * answer gives 'down', a refusal is classified by failureOfAnswer. A success that read can't
   * make sense of is also 'down'.
   */
  private async call<Success extends object>(
    name: string,
    request: Fields,
    read: (answer: Fields) => Success | null,
  ): Promise<PicksOutcome<Success>> {
    const endpoint = await orNull(this.endpoint);
    if (!endpoint || !this.http.post) return failure('unconfigured');
    const answer = await orNull(() =>
      callCloud(this.http, endpoint, {
        path: `/v1/picks/${name}`,
        body: JSON.stringify(request),
        timeoutMs: PICKS_TIMEOUT_MS,
        readsRefusal: true,
      }),
    );
    if (!answer) return failure('down');
    if (!answer.ok) return failureOfAnswer(answer);
    // An array, null or text becomes an empty record, so the readers can look up fields without
    // checking first.
    const success = read(isRecord(answer.json) ? answer.json : {});
    return success ? { ok: true, ...success } : failure('down');
  }
}

function readRoom(answer: Fields): { room: JoinedRoom } | null {
  const room = parseRoomJoined(answer);
  return room && { room };
}

/**
 * For actions whose success carries no data. It must return an object, as null would make call
 * report 'down'; the body is ignored, and the outcome is just ok: true.
 */
function readNothing(): object {
  return {};
}
