import { orNull } from '@/core/base';

const GUARD_READ_TIMEOUT_MS = 1500;
const GUARD_POLL_MS = 1000;
const GUARD_WINDOW_MS = 5000;

/** The streams an account allows, and those in use. Of these, one may be a film that Ivro has just examined. */
export type ConnectionCount = { max: number | null; active: number | null; mayBeOwn?: boolean };

export type ConnectionProbe = {
  read: () => Promise<ConnectionCount | null>;
  wait: (ms: number) => Promise<void>;
  isCurrent: () => boolean;
};

/** "own" means that the account is full, perhaps only with what Ivro has examined. */
export type ConnectionVerdict = { kind: 'free' } | { kind: 'own' } | { kind: 'taken'; max: number };

/** Returns "taken" only when the account stays full for the whole window. No response counts as free. */
export async function checkConnection(probe: ConnectionProbe): Promise<ConnectionVerdict> {
  for (let waitedMs = 0; probe.isCurrent(); waitedMs += GUARD_POLL_MS) {
    const count = await Promise.race([
      orNull(probe.read),
      probe.wait(GUARD_READ_TIMEOUT_MS).then(() => null),
    ]);
    if (!isFull(count)) break;
    // Without this second, some panels would refuse the stream: they haven't noticed yet that the read has ended.
    if (count.max === 1 && count.mayBeOwn && waitedMs >= GUARD_POLL_MS) return { kind: 'own' };
    if (waitedMs >= GUARD_WINDOW_MS) return { kind: 'taken', max: count.max };
    await probe.wait(GUARD_POLL_MS);
  }
  return { kind: 'free' };
}

export function connectionTakenMessage(max: number): string {
  return max <= 1
    ? 'Votre abonnement n’autorise qu’un flux ; un autre appareil en utilise un.'
    : `Votre abonnement n’autorise que ${max} flux ; d’autres appareils les utilisent.`;
}

function isFull(count: ConnectionCount | null): count is ConnectionCount & { max: number } {
  if (!count || count.max === null || count.active === null) return false;
  return count.max >= 1 && count.active >= count.max;
}
