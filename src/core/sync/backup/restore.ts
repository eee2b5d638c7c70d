/*
 * Writes the content of a backup into this device and takes the earlier writes back when a later
 * one fails. The fate of the PIN and the ids of the sources are settled first, before any source
 * or secret is written. New sources, secrets and the PIN follow in that order, and the helpers
 * that write them register how to reverse it in one shared undo list. The user data closes the run
 * in a single transaction on the joined store.
 */
import { orNull } from '@/core/base';
import { PARENTAL_PIN_SECRET_KEY, secretKeyFor, writeSourceSecret } from '@/core/device';
import { KeyValueRepository, type Source, SourcesRepository } from '@/core/store';
import type { BackupContext } from './backup-deps';
import { BackupError } from './backup-error';
import { mergeUserData, type PicksOutcome, restorePicks } from './merge-user-data';
import { PENDING_RESTORE_KEY } from './pending-restore';
import { hasMoved, type PlacedSource, placeSources } from './place-sources';
import type { SetupPayload } from './setup-payload';

export type RestoreOptions = { replaceAdultPin?: { currentPin: string } };

export type AdultPinOutcome = 'none' | 'restored' | 'kept' | 'replaced';

/** `newSourceIds` also holds the sources that got their link or account back: they are refreshed like new ones. */
export type Restored = { newSourceIds: string[]; adultPin: AdultPinOutcome; picks: PicksOutcome };

type UndoList = (() => Promise<void>)[];

/**
 * The database and the secret store share no transaction. What can be undone is therefore written first; the
 * user data, which can't be, goes in last and all at once.
 */
export async function restorePayload(
  context: BackupContext,
  payload: SetupPayload,
  options: RestoreOptions,
): Promise<Restored> {
  const { store, logger, now } = context;
  // A wrong current PIN throws here, while there is still nothing to undo.
  const adultPin = await adultPinPlan(context, payload.adultPin, options);
  const existing = await store.sources.list();
  const placed = await placeSources(context, payload.sources, existing);
  const added = placed.filter(({ isNew }) => isNew);
  // A source that the device already has with a readable secret is in neither group, so its own
  // secret stays as it is.
  const restored = placed.filter(({ isNew, locked }) => isNew || locked);

  const undoList: UndoList = [];
  try {
    if (added.length > 0) await addSources(context, added, existing, undoList);
    await writeSecrets(context, restored, undoList);
    if (payload.adultPin !== null && adultPin !== 'kept')
      await installPin(context, payload.adultPin, undoList);
    const picks = await store.database.transaction(async (_, joined) => {
      const kv = new KeyValueRepository(joined);
      await settleMoves(new SourcesRepository(joined), restored, now());
      // Takes the ids of all placed sources, in the order of the payload: a `VariantRef` names its
      // source by position, so a filtered list would shift the references.
      await mergeUserData(joined, payload, idsOf(placed), now());
      // The marker goes in the same transaction as the user data, so it stays if that data is
      // rolled back.
      if (added.length > 0) await kv.delete(PENDING_RESTORE_KEY);
      return restorePicks(kv, payload);
    });
    return { newSourceIds: idsOf(restored), adultPin, picks };
  } catch (error) {
    // Backwards, so that secrets go before their sources and the marker last: if this is cut off
    // too, `reconcilePendingRestore` still finds the sources left without a secret. A failing step
    // doesn't stop the others.
    for (const undo of undoList.reverse()) await orNull(undo, logger, 'restore undo failed');
    throw error;
  }
}

async function adultPinPlan(
  { adult }: BackupContext,
  pinRecord: string | null,
  { replaceAdultPin }: RestoreOptions,
): Promise<AdultPinOutcome> {
  if (pinRecord === null) return 'none';
  if (!(await adult.status()).enabled) return 'restored';
  // Without the option, the device's PIN wins over the backup's, and the rest of the restore goes
  // on.
  if (!replaceAdultPin) return 'kept';
  if ((await adult.check(replaceAdultPin.currentPin)) !== 'ok') throw new BackupError('pin-wrong');
  return 'replaced';
}

async function addSources(
  { store }: BackupContext,
  added: readonly PlacedSource[],
  existing: readonly Source[],
  undoList: UndoList,
): Promise<void> {
  // Removed sources leave gaps, so the last priority may be higher than the count.
  const firstPriority = Math.max(existing.length, ...existing.map(({ priority }) => priority + 1));
  // The marker commits together with the sources: there is no moment at which they exist without
  // it.
  await store.database.transaction(async (_, joined) => {
    await insertSources(new SourcesRepository(joined), added, firstPriority);
    await new KeyValueRepository(joined).set(PENDING_RESTORE_KEY, { sourceIds: idsOf(added) });
  });
  // Registered only after the commit, since a failed transaction leaves no sources behind.
  undoList.push(async () => {
    for (const { id } of added) await store.sources.remove(id);
    await store.kv.delete(PENDING_RESTORE_KEY);
  });
}

async function writeSecrets(
  { secrets }: BackupContext,
  restored: readonly PlacedSource[],
  undoList: UndoList,
): Promise<void> {
  for (const placed of restored) {
    const { secret } = placed.source;
    // Registered before the write, so that one that fails halfway is covered too. Deleting is
    // enough: no readable secret was there before.
    undoList.push(() => secrets.delete(secretKeyFor(placed.id)));
    // A server must not receive the account of another one.
    const streamCredentials = hasMoved(placed) ? null : secret.streamCredentials;
    await writeSourceSecret(secrets, placed.id, { ...secret, streamCredentials });
  }
}

/** Nothing of a source that has moved plays before its list has come again: it must not pass for working. */
async function settleMoves(
  sources: SourcesRepository,
  restored: readonly PlacedSource[],
  at: number,
): Promise<void> {
  for (const { id, source, locked } of restored.filter(hasMoved)) {
    // Takes the address from the backup but keeps the name that the source has on this device.
    await sources.updateIdentity(id, { ...source, name: locked?.name ?? source.name });
    await sources.markFailed(id, at, 'unexpected');
  }
}

async function insertSources(
  sources: SourcesRepository,
  added: readonly PlacedSource[],
  firstPriority: number,
): Promise<void> {
  for (const [position, { id, source }] of added.entries()) {
    const { secret: _, enabled, ...fields } = source;
    // With existing priorities 0 and 4, `firstPriority` is 5, so two added sources get 5 and 6 and
    // come after the others.
    await sources.insert({ ...fields, id, secretRef: secretKeyFor(id), priority: firstPriority + position });
    if (!enabled) await sources.setEnabled(id, false);
  }
}

async function installPin({ secrets }: BackupContext, pinRecord: string, undoList: UndoList): Promise<void> {
  const previous = await secrets.get(PARENTAL_PIN_SECRET_KEY);
  // Holds the record read above, so it must be read before the new one is set.
  undoList.push(() =>
    previous === null
      ? secrets.delete(PARENTAL_PIN_SECRET_KEY)
      : secrets.set(PARENTAL_PIN_SECRET_KEY, previous),
  );
  await secrets.set(PARENTAL_PIN_SECRET_KEY, pinRecord);
}

function idsOf(sources: readonly PlacedSource[]): string[] {
  return sources.map(({ id }) => id);
}
