/*
 * Hands a bundle from one device to another in steps. `start` stores an offer under its lookup id,
 * `join` lets a second device claim it, `confirm` records the decision of the first, and `collect`
 * gives out the bundle. The handlers change the stored offer in place, from waiting to requested
 * and then to approved or denied.
 */
import { randomUUID } from 'node:crypto';
import { type Reply, type Route, type Routes, refusal } from '@test/stand-ins/cloud/route';
import { isRecord, MINUTE_MS } from '@/core/base';

const OFFER_TTL_MS = 5 * MINUTE_MS;
/**
 * The same answer serves an unknown lookup, an expired offer, a wrong space and a wrong claim, so
 * a caller can't tell them apart.
 */
const GONE = refusal(410, 'gone');
const BAD_REQUEST = refusal(400, 'bad_request');

type Offer = {
  space: string;
  bundle: string;
  expiresAt: number;
  status: 'waiting' | 'requested' | 'approved' | 'denied';
  label?: string;
  claim?: string;
};

type Call = Record<string, unknown>;

/** Relays a pairing: an offer serves one device, which only gets the bundle once it is approved. */
export class PairingDesk {
  /** By lookup id. */
  readonly offers = new Map<string, Offer>();

  readonly routes: Routes = {
    'POST /v1/sync/pair/start': ({ json, now }) => this.start(isRecord(json) ? json : {}, now),
    'POST /v1/sync/pair/confirm': this.onOffer(confirm),
    'POST /v1/sync/pair/join': this.onOffer((offer, call) =>
      'claim' in call ? collect(offer, call) : join(offer, call),
    ),
  };

  private start({ space, lookup, bundle }: Call, now: number): Reply {
    if (typeof space !== 'string' || typeof lookup !== 'string' || typeof bundle !== 'string')
      return BAD_REQUEST;
    const expiresAt = now + OFFER_TTL_MS;
    // A second start with the same lookup replaces the offer, with its status and claim.
    this.offers.set(lookup, { space, bundle, expiresAt, status: 'waiting' });
    return { json: { expiresAt } };
  }

  private onOffer(handle: (offer: Offer, call: Call) => Reply): Route {
    return ({ json, now }) => {
      if (!isRecord(json) || typeof json.lookup !== 'string') return BAD_REQUEST;
      const offer = this.offers.get(json.lookup);
      // The limit is exclusive: at exactly `expiresAt` the offer is gone.
      return offer && now < offer.expiresAt ? handle(offer, json) : GONE;
    };
  }
}

function confirm(offer: Offer, { space, decision }: Call): Reply {
  if (space !== offer.space) return GONE;
  // Without a decision the call changes nothing and only reports, so the first device can ask
  // again until a label shows up.
  if (decision !== undefined) {
    // Anything other than "approve" counts as a denial. Once approved, an offer answers a denial
    // with 409.
    const status = decision === 'approve' ? 'approved' : 'denied';
    // The same decision may come twice, when its answer was lost.
    if (offer.status !== 'requested' && offer.status !== status) return refusal(409, 'not_requested');
    offer.status = status;
  }
  return { json: { status: offer.status, label: offer.label } };
}

function join(offer: Offer, { label }: Call): Reply {
  if (typeof label !== 'string') return BAD_REQUEST;
  if (offer.status !== 'waiting') return refusal(409, 'claimed');
  // The claim is what `collect` later asks for, so only the device that got this reply can fetch
  // the bundle.
  Object.assign(offer, { status: 'requested', label, claim: randomUUID() });
  return { json: { claim: offer.claim } };
}

function collect({ status, bundle, claim }: Offer, call: Call): Reply {
  if (call.claim !== claim) return GONE;
  if (status === 'approved') return { json: { status, bundle } };
  // The claim exists, so the offer is past waiting: "pending" here stands for requested.
  return { json: { status: status === 'denied' ? status : 'pending' } };
}
