import type { PlayVariant } from '@/core/base';
import { type Container, guessContainer, isWebAddress } from '@/core/sources';

export type DownloadChoice = {
  variant: PlayVariant;
  container: Exclude<Container, 'hls' | 'mpegts'>;
  /** Without the dot. */
  extension: string;
};

/** The first variant, the preferred one before the others, that is one file which the engine can play. */
export function pickDownloadVariant(
  variants: readonly PlayVariant[],
  { containers }: { containers: readonly Container[] },
  preferredId?: string | null,
): DownloadChoice | null {
  const preferred = variants.filter(({ id }) => id === preferredId);
  const others = variants.filter(({ id }) => id !== preferredId);
  for (const variant of [...preferred, ...others]) {
    // Android's fetch also opens the phone's own files.
    if (!isWebAddress(variant.locator)) continue;
    const container = guessContainer(variant.locator);
    if (container === 'hls' || container === 'mpegts') continue;
    if (container === 'unknown')
      return { variant, container, extension: extensionOf(variant.locator) ?? 'mkv' };
    if (containers.includes(container)) return { variant, container, extension: container };
  }
  return null;
}

function extensionOf(locator: string): string | null {
  return /^[^?#]*\.([a-z0-9]{2,4})(?:[?#]|$)/.exec(locator.toLowerCase())?.[1] ?? null;
}
