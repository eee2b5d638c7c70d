/*
 * Runs the picks game on the device: it checks input locally, sends it through PicksClient under
 * the stored identity, and records the result in the key-value store. Calls that need the service
 * pass through asPlayer, which supplies the player id or turns an unreadable identity into a
 * refusal. Local records change after the service has answered, so a failed call leaves them as
 * they were. Store access goes through read and update, which log a failure and carry on. Alerts
 * are left to ResultAlerts, which shares the same context.
 */
import { isRecord, orNull, systemClock, textsOf } from '@/core/base';
import { cloudEndpointReader, type SecretStore, type WorkerEndpoint } from '@/core/device';
import type { HttpClient } from '@/core/sources';
import { sportOf } from '@/core/sports';
import { cleanNickname, type PicksIdentity } from './identity';
import { PicksClient } from './picks-client';
import type { PicksContext, PicksDeps } from './picks-deps';
import { type PickedMatch, RESULT_ALERTS_KEY, ResultAlerts } from './result-alerts';
import { buildInviteUrl, buildRoomUrl, normalizeRoomCode } from './room-codes';
import { currentRooms, PICKS_ROOMS_KEY, type PicksRoom, withoutRoom, withRoom } from './rooms';
import { knownPickBadges, type PickBadge } from './rules/badges';
import { isLocked } from './rules/lock';
import { isPickFor } from './rules/scores';
import { StoredIdentity } from './stored-identity';
import { localRefusal, type PicksOutcome } from './wire/failures';
import type { JoinedRoom, MatchPick, PicksBoard } from './wire/records';

const CELEBRATED_KEY = 'picks.celebrated';
const BADGES_SEEN_KEY = 'picks.badges-seen';

/**
 * What the app hands over. The client isn't among it, because createPicksService builds it from
 * these three fields.
 */
export type PicksHost = Pick<PicksDeps, 'kv' | 'notifications' | 'quietHours' | 'now' | 'logger'> & {
  http: HttpClient;
  secrets: SecretStore;
  preset: WorkerEndpoint | null;
};

type Entered = PicksOutcome<{ room: JoinedRoom }>;

export function createPicksService({ http, secrets, preset, ...deps }: PicksHost): PicksService {
  return new PicksService({ ...deps, client: new PicksClient(http, cloudEndpointReader(preset, secrets)) });
}

/** The device's side of the picks game. Failures are results: only `identity` can reject. */
export class PicksService {
  private readonly context: PicksContext;
  private readonly client: PicksClient;
  private readonly player: StoredIdentity;
  private readonly alerts: ResultAlerts;

  constructor(deps: PicksDeps) {
    // The identity and the alerts receive this same context, so they all follow one clock.
    this.context = { ...deps, now: deps.now ?? systemClock };
    this.client = deps.client;
    this.player = new StoredIdentity(this.context);
    this.alerts = new ResultAlerts(this.context);
  }

  /** Rejects when the store can't be read. */
  identity(): Promise<PicksIdentity> {
    return this.player.get();
  }

  /** Newest first, without the expired ones. */
  async rooms(): Promise<PicksRoom[]> {
    return currentRooms(await this.read(PICKS_ROOMS_KEY), this.context.now());
  }

  /**
   * Uses the service's web address when an endpoint is set, and the app's own link otherwise. The
   * service isn't contacted.
   */
  async inviteLink(code: string): Promise<string> {
    const baseUrl = await this.client.baseUrl();
    return baseUrl ? buildInviteUrl(baseUrl, code) : buildRoomUrl(code);
  }

  createRoom(typedNickname: string): Promise<Entered> {
    return this.enter(typedNickname, (player, nickname) => this.client.createRoom(player, nickname));
  }

  async joinRoom(typedCode: string, typedNickname: string): Promise<Entered> {
    // Accepts what people type, such as 'abc-234' for ABC234. The code is checked before the
    // nickname, so with both wrong the player hears about the code first.
    const code = normalizeRoomCode(typedCode);
    if (!code) return localRefusal('code_invalid');
    return this.enter(typedNickname, (player, nickname) => this.client.joinRoom(player, nickname, code));
  }

  /** On this device only; `leave` also tells the service. */
  forgetRoom(code: string): Promise<void> {
    return this.updateRooms((rooms) => withoutRoom(rooms, code));
  }

  async leave(code: string): Promise<PicksOutcome> {
    const outcome = await this.asPlayer((player) => this.client.leave(player, code));
    // A room that is gone has nothing left to leave, so it counts as success. After other failures
    // the room stays listed, and the player can try again.
    if (!outcome.ok && outcome.kind !== 'gone') return outcome;
    await this.forgetRoom(code);
    return { ok: true };
  }

  kick(code: string, ref: string): Promise<PicksOutcome> {
    return this.asPlayer((player) => this.client.kick(player, code, ref));
  }

  /** Asks the service to delete the player, and only then wipes the device's records. */
  async forgetMe(): Promise<PicksOutcome> {
    const outcome = await this.asPlayer((player) => this.client.forget(player));
    if (!outcome.ok) return outcome;
    // Must come before the wipe: cancelAll finds the ids of the planned notices in the ledger
    // stored under RESULT_ALERTS_KEY, and once that is null they could no longer be cancelled.
    await this.alerts.cancelAll();
    const keys = [PICKS_ROOMS_KEY, CELEBRATED_KEY, RESULT_ALERTS_KEY, BADGES_SEEN_KEY];
    await Promise.all([this.player.wipe(), ...keys.map((key) => this.update(key, () => null))]);
    return outcome;
  }

  async pick(
    match: PickedMatch,
    home: number,
    away: number,
    joker = false,
  ): Promise<PicksOutcome<MatchPick>> {
    // What a valid score is depends on the sport, read from the match id: a 2-2 in tennis is
    // refused here.
    if (!isPickFor(sportOf(match.id), home, away)) return localRefusal('score_invalid');
    // Spares a request by the device's clock. The service decides by its own, so a pick that
    // passes here can still come back as 'locked'.
    if (isLocked(match.startsAt, this.context.now())) return localRefusal('locked');
    const outcome = await this.asPlayer((player) =>
      this.client.sendPick(player, match.id, home, away, joker),
    );
    if (!outcome.ok) return outcome;
    // Plans after the pick is accepted. A failed alert is logged inside plan and doesn't alter the
    // outcome.
    await this.alerts.plan(match);
    return { ok: true, ...outcome.pick };
  }

  async board(code: string): Promise<PicksOutcome<{ board: PicksBoard }>> {
    const outcome = await this.asPlayer((player) => this.client.board(player, code));
    // Only a vanished room is forgotten. A player who was put out gets a refusal, and keeps the
    // room in the list.
    if (!outcome.ok && outcome.kind === 'gone') await this.forgetRoom(code);
    return outcome;
  }

  /** The user's badges that this device never announced. They count as announced from now on. */
  async newBadges({ players, me }: PicksBoard): Promise<PickBadge[]> {
    // Finds the user among the players by ref; if absent, no badge is held.
    const held = knownPickBadges(players.find(({ ref }) => ref === me.ref)?.badges ?? []);
    const unseenIn = (seen: unknown) => held.filter(({ id }) => !textsOf(seen).includes(id));
    // A first look without writing, as most boards bring nothing new.
    let unseen = unseenIn(await this.read(BADGES_SEEN_KEY));
    if (unseen.length === 0) return unseen;
    // The answer is worked out again inside the update, from the value being replaced. If two
    // calls both found 'sniper' unseen, the first writes it and returns it; the second then sees
    // it stored and returns an empty list. If the write fails before this runs, the first look
    // stands.
    await this.update(BADGES_SEEN_KEY, (seen) => {
      // Another board, read at the same moment, may have announced them since.
      unseen = unseenIn(seen);
      return [...textsOf(seen), ...unseen.map(({ id }) => id)];
    });
    return unseen;
  }

  /** The id of the match last celebrated in that room. */
  async celebrated(code: string): Promise<string | null> {
    const byRoom = await this.read(CELEBRATED_KEY);
    // False when the record is missing or damaged, which the type check below turns into null.
    const matchId = isRecord(byRoom) && byRoom[code];
    return typeof matchId === 'string' ? matchId : null;
  }

  markCelebrated(code: string, matchId: string): Promise<void> {
    // Spreading false adds nothing, so a damaged record is simply started afresh. Each room keeps
    // one match id, the latest replacing the one before.
    return this.update(CELEBRATED_KEY, (byRoom) => ({ ...(isRecord(byRoom) && byRoom), [code]: matchId }));
  }

  /**
   * The common path of creating and joining. The nickname is cleaned before anything is sent, and
   * the one kept afterwards is the one the service returned, which may differ from what was typed.
   */
  private async enter(
    typedNickname: string,
    send: (player: string, nickname: string) => Promise<Entered>,
  ): Promise<Entered> {
    const nickname = cleanNickname(typedNickname);
    if (!nickname) return localRefusal('nickname_missing');
    const outcome = await this.asPlayer((player) => send(player, nickname));
    if (outcome.ok) {
      await this.updateRooms((rooms) => withRoom(rooms, outcome.room));
      await this.player.rename(outcome.room.nickname);
    }
    return outcome;
  }

  /**
   * An identity that can't be read must stop the call: sending under a new id would make the user
   * a different player to the service.
   */
  private async asPlayer<Success>(
    send: (playerId: string) => Promise<PicksOutcome<Success>>,
  ): Promise<PicksOutcome<Success>> {
    const identity = await orNull(() => this.identity(), this.context.logger, 'identity_unreadable');
    return identity ? send(identity.playerId) : localRefusal('identity_unreadable');
  }

  /**
   * The change works on the current rooms, so each write also clears out expired and damaged ones.
   */
  private updateRooms(change: (rooms: PicksRoom[]) => PicksRoom[]): Promise<void> {
    return this.update(PICKS_ROOMS_KEY, (stored) => change(currentRooms(stored, this.context.now())));
  }

  /**
   * Null stands for a failed read as well as for a missing value, so callers must treat both as
   * nothing stored.
   */
  private read(key: string): Promise<unknown> {
    return orNull(() => this.context.kv.get(key), this.context.logger, 'read_failed');
  }

  /**
   * Resolves even when the write fails; callers can't tell, and the failure shows in the log
   * alone.
   */
  private async update(key: string, change: (stored: unknown) => unknown): Promise<void> {
    await orNull(() => this.context.kv.update(key, change), this.context.logger, 'write_failed');
  }
}
