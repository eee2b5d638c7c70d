import { stableId } from '@/core/base';
import { readSourceSecret, type SecretStore } from '@/core/device';
import type { Source } from '@/core/store';
import type { BackupContext } from './backup-deps';
import { type BackupSource, originIdentity } from './setup-payload';

/** A source of the backup, with its id on this device. */
export type PlacedSource = {
  id: string;
  source: BackupSource;
  isNew: boolean;
  /** The device's own source, where it lacks its link or account: a phone gets another one's files without them. */
  locked?: Source;
};

/** Each source gets the id it already has on this device, or a new one. */
export async function placeSources(
  { secrets, now }: BackupContext,
  sources: readonly BackupSource[],
  existing: readonly Source[],
): Promise<PlacedSource[]> {
  const { idsByOrigin, lockedSources } = await existingIdentities(secrets, existing);
  return sources.map((source, position) => {
    const knownId = idsByOrigin.get(originIdentity(source.secret.origin));
    if (knownId !== undefined) return { id: knownId, source, isNew: false };
    const locked = findLocked(lockedSources, source);
    if (locked) {
      lockedSources.delete(locked);
      return { id: locked.id, source, isNew: false, locked };
    }
    const id = stableId('src', String(now()), String(Math.random()), String(position));
    return { id, source, isNew: true };
  });
}

/** Whether the device's source went to another server after the backup, so that its entries are that one's. */
export function hasMoved({ source, locked }: PlacedSource): boolean {
  return locked !== undefined && locked.displayLocation !== source.displayLocation;
}

async function existingIdentities(secrets: SecretStore, existing: readonly Source[]) {
  const idsByOrigin = new Map<string, string>();
  const lockedSources = new Set<Source>();
  for (const source of existing) {
    const secret = await readSourceSecret(secrets, source.id);
    if (secret) idsByOrigin.set(originIdentity(secret.origin), source.id);
    else lockedSources.add(source);
  }
  return { idsByOrigin, lockedSources };
}

/** Its time of creation tells which one it is. Of two created at once, the address does. */
function findLocked(
  lockedSources: ReadonlySet<Source>,
  { type, createdAt, displayLocation }: BackupSource,
): Source | undefined {
  const found = [...lockedSources].filter((source) => source.type === type && source.createdAt === createdAt);
  return found.find((source) => source.displayLocation === displayLocation) ?? found[0];
}
