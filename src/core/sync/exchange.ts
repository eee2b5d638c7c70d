import { diffLocal, initialPrefs } from './local/diff-local';
import type { SyncApplyResult, SyncLocalStore } from './local/sync-local-store';
import { isPlanEmpty, planApply } from './local/sync-plan';
import { type Mailbox, needsCompaction, type Pulled } from './mailbox/mailbox';
import type { SyncDoc } from './mailbox/sync-doc';
import { StepFailed } from './mailbox/sync-failure';
import { mergeState } from './state/merge-state';
import { EMPTY_STATE, isEmptyState, isPresent } from './state/sync-state';
import { type SyncMeta, SyncRecords } from './sync-records';

export type ExchangeContext = {
  local: SyncLocalStore;
  mailbox: Mailbox;
  /** The address of the mailbox's service. */
  service: string | null;
  device: SyncDoc['device'];
  /** When the exchange began. */
  now: number;
  /** Puts the whole state in the mailbox, for a device that is about to join. */
  isSharing: boolean;
  onApplied: (result: SyncApplyResult) => void;
};

export type SyncExchangeSummary = { pulled: number; applied: boolean; pushed: boolean };

/**
 * Anything in the replica that is missing from the local tables counts as a removal by the user, and is sent
 * to every device. So, wherever this is interrupted, the stored replica must never contain anything that
 * hasn't been applied.
 */
export async function exchange(context: ExchangeContext): Promise<SyncExchangeSummary> {
  const { local, mailbox, isSharing } = context;
  const records = new SyncRecords(local.kv);

  const known = await records.meta();
  const isSettled = async () =>
    known.initialDone && known.service === context.service && known.comparedStamp === (await local.stamp());
  // Before the network, so that a change made offline is stamped with this time and not that of the next
  // success.
  const before = (await isSettled())
    ? known
    : (await local.inOneStep((step) => recordChanges(step, context))).meta;
  const pulled = await mailbox.pullAll(before.cursor);
  // Comparing everything ever watched takes long, and most runs find nothing to compare.
  if (isQuiet(pulled) && !isSharing && (await isSettled())) {
    const { cursor, usage } = pulled;
    await records.saveMeta({ ...finished(known, context), cursor, usage });
    return { pulled: 0, applied: false, pushed: false };
  }
  const { replica, outbox, meta, stamp, result } = await local.inOneStep((step) =>
    receive(step, pulled, context),
  );
  if (result?.changed) context.onApplied(result);
  if (pulled.failure) throw new StepFailed(pulled.failure);

  const content = { replica, cursor: meta.cursor };
  const hasChanges = !isEmptyState(outbox);
  let { usage } = pulled;
  if (hasChanges) {
    usage = await mailbox.pushOutbox(outbox, content);
    await records.saveState('outbox', EMPTY_STATE);
  }
  if (isSharing || needsCompaction(usage)) usage = (await mailbox.pushSnapshot(content)) ?? usage;

  await records.saveMeta({ ...finished(meta, context), usage, comparedStamp: stamp });
  return { pulled: pulled.docs.length, applied: result?.changed ?? false, pushed: hasChanges };
}

function isQuiet({ docs, usage, failure }: Pulled): boolean {
  return docs.length === 0 && !failure && !needsCompaction(usage);
}

function finished(meta: SyncMeta, { device, now }: ExchangeContext): SyncMeta {
  const devices = new Map(meta.devices).set(device.id, { name: device.name, at: now });
  return { ...meta, lastSyncAt: now, devices };
}

/** Turns what the user changed since the last time into entries of the replica and of the outbox. */
async function recordChanges(local: SyncLocalStore, { service, device, now }: ExchangeContext) {
  const records = new SyncRecords(local.kv);
  const known = await records.meta();
  // Each service numbers its blobs by itself.
  const isRenumbered = service !== null && service !== known.service;
  const meta = isRenumbered ? { ...known, service, cursor: 0 } : known;
  // Another service holds nothing of the space yet. Records that name none were most likely made with this one.
  const hasMoved = isRenumbered && known.service !== null;
  const stored = await records.state('replica');
  const stamp = await local.stamp();
  const snapshot = await local.snapshot();
  const delta = diffLocal(stored, snapshot, {
    now,
    deviceId: device.id,
    initial: !meta.initialDone,
    withheldInterestIds: meta.withheldInterestIds,
  });
  const replica = mergeState(stored, delta);
  const outbox = mergeState(hasMoved ? stored : await records.state('outbox'), delta);
  if (hasMoved || !isEmptyState(delta)) {
    await records.saveState('replica', replica);
    await records.saveState('outbox', outbox);
  }
  return { meta, snapshot, stamp, replica, outbox };
}

/** Merges what was pulled, applies it and moves the cursor. Run it in one transaction. */
async function receive(local: SyncLocalStore, pulled: Pulled, context: ExchangeContext) {
  // Record the changes again: the plan must not undo what the user did while the pages were downloading.
  const own = await recordChanges(local, context);
  const { snapshot } = own;
  const merged = pulled.docs.reduce((state, doc) => mergeState(state, doc.state), own.replica);

  // Only a mailbox read to its end tells which preferences the space has never held.
  const settlesPrefs = !own.meta.initialDone && !pulled.more;
  const contributed = settlesPrefs ? { ...EMPTY_STATE, prefs: initialPrefs(merged, snapshot) } : EMPTY_STATE;
  const replica = mergeState(merged, contributed);
  const outbox = mergeState(own.outbox, contributed);

  const plan = planApply(snapshot, replica, own.replica);
  const result = isPlanEmpty(plan) ? null : await local.apply(plan);

  const meta: SyncMeta = {
    ...own.meta,
    cursor: pulled.cursor,
    initialDone: own.meta.initialDone || settlesPrefs,
    devices: withAuthors(own.meta.devices, pulled.docs),
    usage: pulled.usage,
    withheldInterestIds: [...snapshot.adultInterestIds].filter((id) => isPresent(replica.interests.get(id))),
    comparedStamp: null,
  };
  const records = new SyncRecords(local.kv);
  if (pulled.docs.length > 0 || settlesPrefs) await records.saveState('replica', replica);
  if (settlesPrefs) await records.saveState('outbox', outbox);
  await records.saveMeta(meta);
  return { replica, outbox, meta, stamp: own.stamp, result };
}

function withAuthors(known: SyncMeta['devices'], docs: readonly SyncDoc[]): SyncMeta['devices'] {
  const devices = new Map(known);
  for (const { device, at } of docs) {
    const seen = devices.get(device.id);
    if (!seen || seen.at < at) devices.set(device.id, { name: device.name, at });
  }
  return devices;
}
