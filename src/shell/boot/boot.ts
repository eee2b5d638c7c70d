import { describeError, type FailureKind, type Preferences, toFailureKind } from '@/core/base';
import { createIvroServices, type IvroServices } from '@/core/services';
import { DatabaseInUseError } from '@/core/store';
import type { HostPlatform } from '@/platform';

export type BootFailureKind = FailureKind | 'open-elsewhere';

export type BootOutcome =
  | { status: 'ready'; platform: HostPlatform; services: IvroServices; prefs: Preferences }
  | { status: 'failed'; kind: BootFailureKind; detail: string };

export type BootState = { status: 'loading' } | BootOutcome;

/**
 * Runs one attempt and reports its result to `onOutcome`. The returned function abandons the attempt: nothing
 * more is reported, and everything it opened is closed, now or as soon as it is built.
 */
export function startBoot(
  createPlatform: () => Promise<HostPlatform>,
  onOutcome: (outcome: BootOutcome) => void,
): () => Promise<void> {
  let isAbandoned = false;
  const attempt = boot(createPlatform);
  void attempt.then((outcome) => isAbandoned || onOutcome(outcome));

  return async () => {
    isAbandoned = true;
    const outcome = await attempt;
    if (outcome.status === 'ready') await closeQuietly(outcome.platform);
  };
}

async function boot(createPlatform: () => Promise<HostPlatform>): Promise<BootOutcome> {
  let platform: HostPlatform | undefined;
  try {
    platform = await createPlatform();
    const services = await createIvroServices(platform.adapters);
    return { status: 'ready', platform, services, prefs: await services.library.bootPreferences() };
  } catch (error) {
    if (platform) await closeQuietly(platform);
    return { status: 'failed', kind: bootFailureKind(error), detail: describeError(error) };
  }
}

function bootFailureKind(error: unknown): BootFailureKind {
  if (error instanceof DatabaseInUseError) return 'open-elsewhere';
  // Nearly all that a boot does is open and read the database.
  const kind = toFailureKind(error);
  return kind === 'unexpected' ? 'storage' : kind;
}

/** A failure to close must not hide the original error. */
function closeQuietly(platform: HostPlatform): Promise<void> {
  return platform.close().catch((error: unknown) => platform.adapters.logger?.warn('not_closed', { error }));
}
