import { kill, nextMessage, runBundled } from '@test/support/run-bundled';
import type { Account } from './playlist';
import type { StandInOptions } from './server';

type Addresses = Account & { playlistUrl: string; guideUrl: string; gzipGuideUrl: string };

/** The stand-ins in a process of their own, so that their work and memory aren't measured. */
export async function startStandInsApart(
  options: StandInOptions,
): Promise<Addresses & { close(): Promise<void> }> {
  const child = await runBundled('test/stand-ins/serve.ts', { input: options });
  return { ...(await nextMessage<Addresses>(child)), close: () => kill(child) };
}
