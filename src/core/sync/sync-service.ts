import {
  type Clock,
  collapseSpaces,
  Emitter,
  type Logger,
  orNull,
  SingleFlight,
  silentLogger,
  systemClock,
  TaskQueue,
} from '@/core/base';
import {
  cloudEndpointReader,
  type EndpointReader,
  type SecretStore,
  type WorkerEndpoint,
} from '@/core/device';
import type { HttpClient } from '@/core/sources';
import type { Store } from '@/core/store';
import type { KdfParams, Scrypt } from './crypto/key-derivation';
import { exchange } from './exchange';
import { type SyncApplyResult, SyncLocalStore } from './local/sync-local-store';
import { Mailbox } from './mailbox/mailbox';
import { MAX_DEVICE_NAME_CHARS } from './mailbox/sync-doc';
import { retryOf, StepFailed, SYNC_FAILURE_TEXT, type SyncFailure } from './mailbox/sync-failure';
import { SyncTransport } from './mailbox/sync-transport';
import { Membership } from './membership';
import {
  Handshake,
  type PairingClaim,
  type PairingCollectResult,
  type PairingOffer,
  type PairingRequest,
} from './pairing/handshake';
import { formatPairingCode, generatePairingCode } from './space/pairing-code';
import { codeOfSecret, normalizeSyncSecret, SyncSecretError } from './space/sync-secret';
import { deriveSyncSpace } from './space/sync-space';
import { SyncRecords } from './sync-records';
import type { SyncRunResult, SyncTrigger } from './sync-scheduler';
import {
  initialStatus,
  SYNC_FAILURE_PHASE,
  type SyncActivity,
  type SyncStatus,
  statusOf,
} from './sync-status';

const DEFAULT_DEVICE_NAME = 'Cet appareil';
const UNUSED_CODE_TEXT =
  'Aucun appareil n’utilise ce code. Vérifiez-le, ou ouvrez Ivro sur l’autre appareil.';
const IDLE: SyncActivity = { phase: 'idle', message: null };
const OFF: SyncActivity = { phase: 'off', message: null };

export type SyncActionResult = { ok: true } | { ok: false; reason: string };

export type SyncServiceDeps = {
  http: HttpClient;
  secrets: SecretStore;
  local: SyncLocalStore;
  endpoint: EndpointReader;
  /** The host's, from the platform's adapters. */
  scrypt: Scrypt;
  now?: Clock;
  defaultDeviceName?: string;
  logger?: Logger;
  kdf?: KdfParams;
};

type AppDeps = Pick<SyncServiceDeps, 'http' | 'secrets' | 'scrypt' | 'now' | 'logger'> & {
  store: Store;
  preset: WorkerEndpoint | null;
  deviceName: string;
};

export function createSyncService({ store, preset, deviceName, ...deps }: AppDeps): SyncService {
  return new SyncService({
    ...deps,
    local: new SyncLocalStore(store.database, deps.now ?? systemClock),
    endpoint: cloudEndpointReader(preset, deps.secrets),
    defaultDeviceName: deviceName,
  });
}

/** Keeps this device in step with the user's others, through a mailbox that only ever holds sealed blobs. */
export class SyncService {
  private readonly logger: Logger;
  private readonly transport: SyncTransport;
  private readonly membership: Membership;
  private readonly handshake: Handshake;
  // Runs and changes of space are queued: otherwise two spaces could mix, or an erased one come back.
  private readonly turns = new TaskQueue();
  private readonly runs = new SingleFlight<SyncRunResult>();
  private readonly refreshes = new TaskQueue();
  private readonly statuses = new Emitter<SyncStatus>();
  private readonly applied = new Emitter<SyncApplyResult>();
  private current: SyncStatus;

  constructor(private readonly deps: SyncServiceDeps) {
    const { defaultDeviceName = DEFAULT_DEVICE_NAME, now = systemClock } = deps;
    this.logger = (deps.logger ?? silentLogger).child('sync');
    this.transport = new SyncTransport(deps.http, deps.endpoint);
    this.membership = new Membership(deps.local, deps.secrets, defaultDeviceName);
    this.handshake = new Handshake(this.transport, this.membership, now, this.logger);
    this.current = initialStatus(defaultDeviceName);
  }

  /** The same object until the listeners are notified of a change. */
  status(): SyncStatus {
    return this.current;
  }

  subscribe(listener: (status: SyncStatus) => void): () => void {
    return this.statuses.subscribe(listener);
  }

  /** The listener is called after every run that changed the local data. */
  onApplied(listener: (result: SyncApplyResult) => void): () => void {
    return this.applied.subscribe(listener);
  }

  async load(): Promise<SyncStatus> {
    await this.refresh();
    return this.current;
  }

  /** The code that a first device shows, and then joins with. */
  newPairingCode(): string {
    return formatPairingCode(generatePairingCode());
  }

  /** null for a space made from a passphrase, which is never shown again. */
  async pairingCode(): Promise<string | null> {
    const space = await this.membership.space();
    const code = space && codeOfSecret(space.secret);
    return code && formatPairingCode(code);
  }

  /**
   * Joins the space of a code or a passphrase. With `mustBeInUse`, a code is refused while no device has shared
   * anything with it. Rejects when the space can't be derived or stored.
   */
  async join(text: string, { mustBeInUse = false } = {}): Promise<SyncActionResult> {
    let secret: string;
    try {
      secret = normalizeSyncSecret(text);
    } catch (error) {
      return { ok: false, reason: error instanceof SyncSecretError ? error.message : 'Code illisible.' };
    }
    return this.turns.enqueue(async () => {
      const keys = await deriveSyncSpace(secret, this.deps.scrypt, this.deps.kdf);
      // A passphrase may be the first device's own.
      if (mustBeInUse && codeOfSecret(secret) && (await this.isUnused(keys.spaceId)))
        return { ok: false, reason: UNUSED_CODE_TEXT };
      const reused = await this.membership.enter({ secret, ...keys });
      this.logger.info('sync joined', { reused });
      await this.refresh(IDLE);
      return { ok: true };
    });
  }

  /** Switched off, the device keeps its space and goes on later from where it stopped. */
  async setEnabled(enabled: boolean): Promise<void> {
    await this.membership.configure({ enabled });
    await this.refresh(enabled ? IDLE : OFF);
  }

  async setDeviceName(text: string): Promise<void> {
    const deviceName = collapseSpaces(text).slice(0, MAX_DEVICE_NAME_CHARS);
    if (!deviceName) return;
    await this.membership.configure({ deviceName });
    await this.refresh();
  }

  leave(): Promise<void> {
    return this.turns.enqueue(() => this.forgetSpace());
  }

  /** Asks the service to delete the space, then leaves it. The other devices keep what they have. */
  deleteRemote(): Promise<SyncActionResult> {
    return this.turns.enqueue(async () => {
      const space = await this.membership.space();
      if (!space) return { ok: true };
      const { kind } = await this.transport.remove(space.spaceId);
      if (kind !== 'ok') {
        this.logger.warn('sync delete failed', { kind });
        return { ok: false, reason: SYNC_FAILURE_TEXT[kind] };
      }
      this.logger.info('sync space deleted');
      await this.forgetSpace();
      return { ok: true };
    });
  }

  startPairing(): Promise<PairingOffer> {
    return this.handshake.offer();
  }

  pairingRequest(lookup: string): Promise<PairingRequest> {
    return this.handshake.request(lookup);
  }

  /** Returns whether the service accepted the decision. */
  async answerPairing(lookup: string, approve: boolean): Promise<boolean> {
    // The new device reads the mailbox as soon as it is approved.
    if (approve) await this.share();
    return this.handshake.answer(lookup, approve);
  }

  claimPairing(code: string): Promise<PairingClaim> {
    return this.handshake.claim(code);
  }

  async collectPairing(code: string, claim: string): Promise<PairingCollectResult> {
    const outcome = await this.handshake.collect(code, claim);
    if (typeof outcome === 'string') return outcome;
    return this.turns.enqueue(async () => {
      await this.membership.enter(outcome);
      this.logger.info('pairing joined');
      await this.refresh(IDLE);
      return 'joined' as const;
    });
  }

  /** A call made during a run shares that run's result. */
  syncNow(trigger: SyncTrigger): Promise<SyncRunResult> {
    return this.runs.run(() => this.turns.enqueue(() => this.cycle(trigger)));
  }

  /**
   * Call this before the space is handed to a new device: a mailbox that was erased only holds what changed since.
   * When it fails, the new device starts with that. Never rejects.
   */
  async share(): Promise<void> {
    await orNull(() => this.turns.enqueue(() => this.cycle('share')), this.logger, 'sync_not_shared');
  }

  private async cycle(trigger: SyncTrigger): Promise<SyncRunResult> {
    const [config, space] = await Promise.all([this.membership.config(), this.membership.space()]);
    if (!config.enabled || !space) {
      await this.refresh({ phase: 'off' });
      return { ok: true };
    }
    await this.refresh({ phase: 'syncing' });
    const now = (this.deps.now ?? systemClock)();
    const device = { id: config.deviceId, name: config.deviceName };
    const service = await orNull(this.deps.endpoint, this.logger, 'endpoint_unreadable');
    try {
      const summary = await exchange({
        local: this.deps.local,
        mailbox: new Mailbox(this.transport, space, { device, at: now }, this.logger),
        service: service?.baseUrl ?? null,
        device,
        now,
        isSharing: trigger === 'share',
        onApplied: (result) => this.applied.emit(result),
      });
      this.logger.info('sync done', { trigger, ...summary });
      await this.refresh(IDLE);
      return { ok: true };
    } catch (error) {
      return this.fail(trigger, error);
    }
  }

  private async fail(trigger: SyncTrigger, error: unknown): Promise<SyncRunResult> {
    const isExpected = error instanceof StepFailed;
    const failure: SyncFailure = isExpected ? error.failure : { kind: 'refused' };
    const { kind } = failure;
    this.logger.warn('sync failed', { trigger, kind, ...(!isExpected && { error }) });
    await this.refresh({ phase: SYNC_FAILURE_PHASE[kind], message: SYNC_FAILURE_TEXT[kind] });
    return { ok: false, ...retryOf(failure) };
  }

  /** False too when the service can't tell: the runs then go on trying. */
  private async isUnused(spaceId: string): Promise<boolean> {
    const page = await this.transport.pull(spaceId, 0);
    return page.kind === 'ok' && page.blobs.length === 0 && page.usage.blobs === 0;
  }

  private async forgetSpace(): Promise<void> {
    await this.membership.leave();
    await this.refresh(OFF);
  }

  /** One at a time, so that a slow reading never overwrites a newer one. */
  private refresh(activity: Partial<SyncActivity> = {}): Promise<void> {
    return this.refreshes.enqueue(async () => {
      const [config, meta, space] = await Promise.all([
        this.membership.config(),
        new SyncRecords(this.deps.local.kv).meta(),
        this.membership.space(),
      ]);
      this.current = statusOf({ config, meta, joined: space !== null }, { ...this.current, ...activity });
      this.statuses.emit(this.current);
    });
  }
}
