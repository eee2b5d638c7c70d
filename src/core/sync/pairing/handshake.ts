/*
 * Runs both ends of a pairing. On the device that has the space, `offer` registers a lookup id
 * with the sealed space, `request` reads how far the other side has got, and `answer` sends the
 * decision. On the new device, `claim` sends its sealed name and receives a claim, which `collect`
 * presents until the space is released. The code itself is in none of these calls, and a failed
 * exchange comes back as a value.
 */
import { type Clock, finiteOf, type Logger } from '@/core/base';
import { SYNC_FAILURE_TEXT, type SyncFailure } from '@/core/sync/mailbox/sync-failure';
import type { SyncTransport } from '@/core/sync/mailbox/sync-transport';
import type { Membership } from '@/core/sync/membership';
import { generatePairingCode } from '@/core/sync/space/pairing-code';
import type { SyncSpace } from '@/core/sync/space/sync-space';
import { buildPairingUrl } from './pairing-link';
import {
  derivePairingKeys,
  openPairingBundle,
  openPairingLabel,
  sealPairingBundle,
  sealPairingLabel,
  verificationDigits,
} from './pairing-seals';

export const PAIRING_GONE_TEXT =
  'Ce code n’est plus valable. Affichez un nouveau QR code sur l’autre appareil.';

const NO_SPACE_TEXT = 'Activez d’abord la synchronisation sur cet appareil.';
const UNKNOWN_DEVICE_NAME = 'Un appareil';

type Refusal = { ok: false; reason: string };

export type PairingOffer =
  | {
      ok: true;
      url: string;
      code: string;
      lookup: string;
      /** By the service's clock. */
      expiresAt: number;
      /** How far this device's clock is ahead of the service's; negative when it is behind. */
      clockLeadMs: number;
    }
  | Refusal;

export type PairingRequest =
  | { status: 'waiting' | 'gone' | 'unreachable' }
  | { status: 'requested' | 'approved' | 'denied'; label: string; digits: string };

/**
 * `collect` must send `claim` back; `digits` are there to be compared with those on the other
 * screen.
 */
export type PairingClaim = { ok: true; claim: string; digits: string } | Refusal;

export type PairingCollectResult = 'joined' | 'pending' | 'denied' | 'gone' | 'unreachable';

/**
 * Hands a space to a new device, sealed under a one-time code. The device that has the space offers it,
 * watches for a request and answers; the new one claims the offer, then collects it.
 */
export class Handshake {
  /** By lookup id. In memory only: a code is as good as the space itself until its offer expires. */
  private readonly offeredCodes = new Map<string, string>();

  constructor(
    private readonly transport: SyncTransport,
    private readonly membership: Membership,
    private readonly now: Clock,
    private readonly logger: Logger,
  ) {}

  async offer(): Promise<PairingOffer> {
    const space = await this.membership.space();
    if (!space) return { ok: false, reason: NO_SPACE_TEXT };
    const code = generatePairingCode();
    const { lookup } = derivePairingKeys(code);
    const bundle = await sealPairingBundle(space, code);
    const answer = await this.transport.pair('start', { space: space.spaceId, lookup, bundle });
    if (answer.kind !== 'ok') return { ok: false, reason: pairingReason(answer) };
    // Kept only once the service has accepted the offer. `request` needs the code to open the
    // joining device's name, and after a restart it falls back to a generic one.
    this.offeredCodes.set(lookup, code);
    this.logger.info('pairing offered');
    // If the service sent its answer at 12:00:00 and this device's clock then reads 12:10:00, the
    // lead is 600,000 ms. Subtracting it from later readings of this clock makes them comparable
    // with `expiresAt`. A missing `expiresAt` reads as 0, which is long past.
    return {
      ok: true,
      url: buildPairingUrl(code),
      code,
      lookup,
      expiresAt: finiteOf(answer.json.expiresAt) ?? 0,
      clockLeadMs: answer.sentAt === null ? 0 : this.now() - answer.sentAt,
    };
  }

  async request(lookup: string): Promise<PairingRequest> {
    const space = await this.membership.space();
    if (!space) return { status: 'gone' };
    const answer = await this.transport.pair('confirm', { space: space.spaceId, lookup });
    if (answer.kind !== 'ok') return { status: pollFailure(answer) };
    const { status } = answer.json;
    // There is no label yet, hence no name or digits to return.
    if (status === 'waiting') return { status };
    if (status !== 'requested' && status !== 'approved' && status !== 'denied') return { status: 'gone' };
    const label = typeof answer.json.label === 'string' ? answer.json.label : '';
    const code = this.offeredCodes.get(lookup);
    const name = code === undefined ? null : await openPairingLabel(label, code);
    // The digits come from the sealed label as it arrived, not from the name, so a replaced label
    // changes them even when it can't be opened.
    return { status, label: name ?? UNKNOWN_DEVICE_NAME, digits: verificationDigits(label) };
  }

  /**
   * False doesn't prove that the decision was lost: a truncated reply to a recorded one gives it
   * too.
   */
  async answer(lookup: string, approve: boolean): Promise<boolean> {
    const space = await this.membership.space();
    if (!space) return false;
    const decision = approve ? 'approve' : 'deny';
    const { kind } = await this.transport.pair('confirm', { space: space.spaceId, lookup, decision });
    this.logger.info('pairing answered', { approve });
    return kind === 'ok';
  }

  /**
   * The same sealed label is sent and hashed, because the other device computes its digits from
   * that very text.
   */
  async claim(code: string): Promise<PairingClaim> {
    const label = await sealPairingLabel((await this.membership.config()).deviceName, code);
    const answer = await this.transport.pair('join', { lookup: derivePairingKeys(code).lookup, label });
    if (answer.kind !== 'ok') return { ok: false, reason: pairingReason(answer) };
    const { claim } = answer.json;
    if (typeof claim !== 'string') return { ok: false, reason: PAIRING_GONE_TEXT };
    return { ok: true, claim, digits: verificationDigits(label) };
  }

  /** The space once it is approved, or the reason why there is none. */
  async collect(code: string, claim: string): Promise<SyncSpace | Exclude<PairingCollectResult, 'joined'>> {
    const answer = await this.transport.pair('join', { lookup: derivePairingKeys(code).lookup, claim });
    if (answer.kind !== 'ok') return pollFailure(answer);
    const { status, bundle } = answer.json;
    if (status === 'pending') return status;
    // An approval without its bundle counts as a denial, and so does an unknown status.
    if (status !== 'approved' || typeof bundle !== 'string') return 'denied';
    // A bundle that doesn't open under this code, or that holds malformed keys, ends as `gone`.
    // Nothing is stored here: the space is only returned.
    return (await openPairingBundle(bundle, code)) ?? 'gone';
  }
}

/**
 * A refusal is taken to concern the code. The other kinds concern the connection, the key or a
 * limit, and keep their own text.
 */
function pairingReason({ kind }: SyncFailure): string {
  return kind === 'refused' ? PAIRING_GONE_TEXT : SYNC_FAILURE_TEXT[kind];
}

/**
 * Only a refusal ends the polling. A lost connection or a rate limit says nothing about the offer,
 * which may still be open.
 */
function pollFailure({ kind }: SyncFailure): 'gone' | 'unreachable' {
  return kind === 'refused' ? 'gone' : 'unreachable';
}
