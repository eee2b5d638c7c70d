import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { EXPO_CLI, EXPO_VARIABLES, PROJECT_ROOT } from './expo';
import { anyFreePort } from './ports';

/** Holds the address of this copy's bundler while it runs. */
const ADDRESS_FILE = join(PROJECT_ROOT, 'build/bundler-address');
const POLL_MS = 200;
/** Each worker holds its own Babel, and several copies may share the machine. */
const WORKERS = 2;

export type Bundler = { url: URL; close(): void };

/** Starts Metro on a free port: it watches the sources and sends each edit to the open pages. */
export async function startBundler(entry?: string): Promise<Bundler> {
  const url = new URL(`http://localhost:${await anyFreePort()}`);
  // Under CI, Metro doesn't watch.
  const { CI: _, ...inherited } = process.env;
  const metro = spawn(
    process.execPath,
    [EXPO_CLI, 'start', '--localhost', '--port', url.port, '--max-workers', String(WORKERS)],
    {
      cwd: PROJECT_ROOT,
      stdio: ['ignore', 'inherit', 'inherit'],
      env: {
        ...inherited,
        ...EXPO_VARIABLES,
        NODE_ENV: 'development',
        EXPO_UNSTABLE_HEADLESS: '1',
        IVRO_ENTRY: entry ?? '',
      },
    },
  );
  while (!(await isRunning(url))) {
    if (metro.exitCode !== null || metro.signalCode !== null) throw new Error('Metro did not start.');
    await sleep(POLL_MS);
  }
  if (!entry) {
    mkdirSync(dirname(ADDRESS_FILE), { recursive: true });
    writeFileSync(ADDRESS_FILE, url.href);
  }
  return {
    url,
    close() {
      if (!entry) rmSync(ADDRESS_FILE, { force: true });
      metro.kill();
    },
  };
}

/** The bundler of the `npm run dev` that serves this copy of the app, if there is one. */
export async function findBundler(): Promise<URL | null> {
  const url = existsSync(ADDRESS_FILE) ? new URL(readFileSync(ADDRESS_FILE, 'utf8')) : null;
  return url && (await isRunning(url)) ? url : null;
}

function isRunning(url: URL): Promise<boolean> {
  return fetch(new URL('/status', url)).then(
    async (answer) => (await answer.text()).includes('running'),
    () => false,
  );
}
