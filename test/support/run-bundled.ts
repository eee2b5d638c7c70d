import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { basename, resolve } from 'node:path';

const bundles = new Map<string, Promise<string>>();

export type BundledOptions = {
  /** Reaches the program through `bundledInput()`. */
  input?: unknown;
  /** Runs without a JIT, as the phone's engine does. There is no `fetch` then: Node's needs WebAssembly. */
  jitless?: boolean;
  nodeFlags?: string[];
};

/**
 * Starts a TypeScript file, named from the project's root, as a process of its own: to be measured
 * alone, or killed. It talks back with `process.send`. Bundled once, it starts in a few tens of ms.
 */
export async function runBundled(
  entry: string,
  { input, jitless, nodeFlags = [] }: BundledOptions = {},
): Promise<ChildProcess> {
  const file = bundles.get(entry) ?? bundle(entry);
  bundles.set(entry, file);
  const execArgv = ['--expose-gc', '--no-warnings', ...(jitless ? ['--jitless'] : []), ...nodeFlags];
  return fork(await file, [JSON.stringify(input ?? null)], { execArgv });
}

export function bundledInput<Input>(): Input {
  return JSON.parse(process.argv[2] ?? 'null');
}

/** The next message of a process; fails when it ends without one. */
export function nextMessage<Message>(child: ChildProcess): Promise<Message> {
  return new Promise((resolveMessage, reject) => {
    child.once('message', (message) => resolveMessage(message as Message));
    child.once('close', (code, signal) =>
      reject(new Error(`The process ended (${signal ?? code}) without a word`)),
    );
  });
}

/** Ends a process as a phone ends an app: without warning. */
export async function kill(child: ChildProcess): Promise<void> {
  if (child.exitCode !== null || child.signalCode !== null) return;
  const exited = once(child, 'exit');
  child.kill('SIGKILL');
  await exited;
}

async function bundle(entry: string): Promise<string> {
  const { build } = await import('esbuild');
  const outfile = resolve('build/bundles', `${basename(entry, '.ts')}.mjs`);
  await build({
    entryPoints: [entry],
    outfile,
    bundle: true,
    platform: 'node',
    format: 'esm',
    packages: 'external',
  });
  return outfile;
}
