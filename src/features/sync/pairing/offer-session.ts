/*
 * Runs pairing on the device that shows the code, as an observable state outside any component. An
 * offer is requested, then polled until another device asks to join, and the user's answer is sent
 * back. The current round object identifies the offer in progress: after every wait, code compares
 * its own round with it and gives up if they differ. Ending a round clears it before telling the
 * caller, which is why a poll and an answer can't both report the same decision.
 */
import { Emitter, type Logger, orNull, type Timers } from '@/core/base';
import type { PairingOffer, PairingRequest, SyncService } from '@/core/sync';
import { pollUntil } from './poll-until';

const OFFER_FAILED = 'Le code n’a pas pu être préparé. Touchez « Nouveau code ».';
const ANSWER_FAILED = 'La réponse n’a pas pu être envoyée. Réessayez.';

export type Offer = Extract<PairingOffer, { ok: true }>;

/**
 * The steps run from preparing to offered to requested. Failed and gone are dead ends that only a
 * new call to offer leaves.
 */
export type OfferState =
  | { step: 'preparing' }
  | { step: 'failed'; reason: string }
  | { step: 'offered' | 'gone'; offer: Offer }
  | {
      step: 'requested';
      offer: Offer;
      label: string;
      digits: string;
      isAnswering: boolean;
      error: string | null;
    };

export type OfferEvents = { onPaired(label: string): void; onRefused(): void };

type OfferDeps = {
  service: Pick<SyncService, 'startPairing' | 'pairingRequest' | 'answerPairing'>;
  timers: Timers;
  logger: Logger;
};

/** One offer, from its start until it is decided or abandoned. */
type Round = { events: OfferEvents; stopPolling?: () => void };

/** Pairing, on the device that already syncs. Each offer ends at most once. */
export class OfferSession {
  private readonly changes = new Emitter();
  private state: OfferState = { step: 'preparing' };
  private round: Round | null = null;

  constructor(private readonly deps: OfferDeps) {}

  /**
   * Arrow properties keep their instance, so both can be handed over as bare functions.
   */
  readonly subscribe = (listener: () => void) => this.changes.subscribe(listener);
  readonly getSnapshot = () => this.state;

  /** Abandons the previous offer. */
  async offer(events: OfferEvents): Promise<void> {
    const { service, timers, logger } = this.deps;
    // Stops the old polling before the new round exists, so a late result can't reach the new
    // offer.
    this.stop();
    const round: Round = { events };
    this.round = round;
    this.publish({ step: 'preparing' });

    const offer = await orNull(() => service.startPairing(), logger, 'pairing_not_offered');
    // Another offer or a stop may have happened during the request; its result then belongs to
    // nobody.
    if (this.round !== round) return;
    if (!offer?.ok) return this.publish({ step: 'failed', reason: offer?.reason ?? OFFER_FAILED });
    this.publish({ step: 'offered', offer });
    round.stopPolling = pollUntil(
      timers,
      () => orNull(() => service.pairingRequest(offer.lookup), logger, 'pairing_not_polled'),
      (request) => {
        if (request) this.follow(round, offer, request);
        // True once follow has ended or stopped this round, which ends the polling.
        return this.round !== round;
      },
    );
  }

  async answer(approve: boolean): Promise<void> {
    const { round } = this;
    // This snapshot has isAnswering false and serves again after a failure: publishing it with an
    // error also re-enables the answer. A second tap during sending returns at the next line.
    const asked = this.state;
    if (!round || asked.step !== 'requested' || asked.isAnswering) return;
    const { service, logger } = this.deps;
    this.publish({ ...asked, isAnswering: true, error: null });
    const isSent = await orNull(
      () => service.answerPairing(asked.offer.lookup, approve),
      logger,
      'pairing_not_answered',
    );
    // A poll may have reported the decision already, and then the round is over.
    if (this.round !== round) return;
    if (isSent) this.end(round, approve, asked.label);
    else this.publish({ ...asked, error: ANSWER_FAILED });
  }

  stop(): void {
    // The polling function is missing while the offer is still being prepared, and stopping twice
    // does nothing.
    this.round?.stopPolling?.();
    this.round = null;
  }

  private follow(round: Round, offer: Offer, request: PairingRequest): void {
    const current = this.state;
    if (request.status === 'approved' || request.status === 'denied') {
      // The service accepted a decision whose response was lost, or hasn't arrived yet.
      this.end(round, request.status === 'approved', request.label);
    } else if (request.status === 'requested' && current.step === 'offered') {
      const { label, digits } = request;
      this.publish({ step: 'requested', offer, label, digits, isAnswering: false, error: null });
    } else if (request.status === 'gone') {
      // The other device can collect the offer before the response to the approval is back.
      if (current.step === 'requested' && current.isAnswering) return;
      // Stops without calling either event: an expired offer is neither paired nor refused.
      this.stop();
      this.publish({ step: 'gone', offer });
    }
  }

  private publish(state: OfferState): void {
    this.state = state;
    this.changes.emit();
  }

  private end({ events }: Round, isApproved: boolean, label: string): void {
    // Must come before the callbacks, so that a callback which starts a new offer doesn't have it
    // stopped here.
    this.stop();
    if (isApproved) events.onPaired(label);
    else events.onRefused();
  }
}
