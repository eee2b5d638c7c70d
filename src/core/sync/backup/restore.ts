import { orNull, stableId } from '@/core/base';
import {
  PARENTAL_PIN_SECRET_KEY,
  readSourceSecret,
  type SecretStore,
  secretKeyFor,
  writeSourceSecret,
} from '@/core/device';
import { KeyValueRepository, type Source, SourcesRepository } from '@/core/store';
import type { BackupContext } from './backup-deps';
import { BackupError } from './backup-error';
import { mergeUserData, type PicksOutcome, restorePicks } from './merge-user-data';
import { PENDING_RESTORE_KEY } from './pending-restore';
import { type BackupSource, originIdentity, type SetupPayload } from './setup-payload';

export type RestoreOptions = { replaceAdultPin?: { currentPin: string } };

export type AdultPinOutcome = 'none' | 'restored' | 'kept' | 'replaced';

export type Restored = { newSourceIds: string[]; adultPin: AdultPinOutcome; picks: PicksOutcome };

type PlacedSource = { id: string; source: BackupSource; isNew: boolean };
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
  const adultPin = await adultPinPlan(context, payload.adultPin, options);
  const existing = await store.sources.list();
  const placed = await placeSources(context, payload.sources, existing);
  const added = placed.filter(({ isNew }) => isNew);

  const undoList: UndoList = [];
  try {
    if (added.length > 0) await addSources(context, added, existing, undoList);
    if (payload.adultPin !== null && adultPin !== 'kept')
      await installPin(context, payload.adultPin, undoList);
    const picks = await store.database.transaction(async (_, joined) => {
      const kv = new KeyValueRepository(joined);
      await mergeUserData(joined, payload, idsOf(placed), now());
      if (added.length > 0) await kv.delete(PENDING_RESTORE_KEY);
      return restorePicks(kv, payload);
    });
    return { newSourceIds: idsOf(added), adultPin, picks };
  } catch (error) {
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
  if (!replaceAdultPin) return 'kept';
  if ((await adult.check(replaceAdultPin.currentPin)) !== 'ok') throw new BackupError('pin-wrong');
  return 'replaced';
}

/** Each source gets the id it already has on this device, or a new one. */
async function placeSources(
  { secrets, now }: BackupContext,
  sources: readonly BackupSource[],
  existing: readonly Source[],
): Promise<PlacedSource[]> {
  const idsByOrigin = await existingIdentities(secrets, existing);
  return sources.map((source, position) => {
    const knownId = idsByOrigin.get(originIdentity(source.secret.origin));
    const id = knownId ?? stableId('src', String(now()), String(Math.random()), String(position));
    return { id, source, isNew: knownId === undefined };
  });
}

async function existingIdentities(secrets: SecretStore, existing: readonly Source[]) {
  const idsByOrigin = new Map<string, string>();
  for (const { id } of existing) {
    const secret = await readSourceSecret(secrets, id);
    if (secret) idsByOrigin.set(originIdentity(secret.origin), id);
  }
  return idsByOrigin;
}

async function addSources(
  { store, secrets }: BackupContext,
  added: readonly PlacedSource[],
  existing: readonly Source[],
  undoList: UndoList,
): Promise<void> {
  // Removed sources leave gaps, so the last priority may be higher than the count.
  const firstPriority = Math.max(existing.length, ...existing.map(({ priority }) => priority + 1));
  await store.database.transaction(async (_, joined) => {
    await insertSources(new SourcesRepository(joined), added, firstPriority);
    await new KeyValueRepository(joined).set(PENDING_RESTORE_KEY, { sourceIds: idsOf(added) });
  });
  undoList.push(async () => {
    for (const { id } of added) await store.sources.remove(id);
    await store.kv.delete(PENDING_RESTORE_KEY);
  });
  for (const { id, source } of added) {
    undoList.push(() => secrets.delete(secretKeyFor(id)));
    await writeSourceSecret(secrets, id, source.secret);
  }
}

async function insertSources(
  sources: SourcesRepository,
  added: readonly PlacedSource[],
  firstPriority: number,
): Promise<void> {
  for (const [position, { id, source }] of added.entries()) {
    const { secret: _, enabled, ...fields } = source;
    await sources.insert({ ...fields, id, secretRef: secretKeyFor(id), priority: firstPriority + position });
    if (!enabled) await sources.setEnabled(id, false);
  }
}

async function installPin({ secrets }: BackupContext, pinRecord: string, undoList: UndoList): Promise<void> {
  const previous = await secrets.get(PARENTAL_PIN_SECRET_KEY);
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
