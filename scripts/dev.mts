import { parseArgs } from 'node:util';
import { startBundler } from '@host/bundler';
import { PROJECT_ROOT } from '@host/expo';
import { arePortsFree } from '@host/ports';
import { hashText } from '@test/stand-ins/random';
import { PORTS_NEEDED, serve } from './serve';

const FIRST_PORT = 11_000;
const PLACES = 2000;

const { values } = parseArgs({
  options: { online: { type: 'boolean', default: false }, kit: { type: 'boolean', default: false } },
});

const bundler = await startBundler(values.kit ? 'test/kit/index.tsx' : undefined);
process.once('exit', bundler.close);
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit());

// Each copy of the project finds its own port again, and with it the library that the browser kept.
let port = Number(process.env.PORT ?? FIRST_PORT + (hashText(PROJECT_ROOT) % PLACES) * PORTS_NEEDED);
while (!(await arePortsFree(port, PORTS_NEEDED))) port += PORTS_NEEDED;
await serve({ root: bundler.url, port, isOffline: !values.online });
