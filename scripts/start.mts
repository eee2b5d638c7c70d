import { parseArgs } from 'node:util';
import { buildWeb } from '@host/build';
import { arePortsFree } from '@host/ports';
import { PORTS_NEEDED, serve } from './serve';

const { values } = parseArgs({ options: { online: { type: 'boolean', default: false } } });
// Fixed, because the browser keeps the app's data per port, and the app the sample's address.
const port = Number(process.env.PORT ?? 4310);

if (!(await arePortsFree(port, PORTS_NEEDED))) {
  const last = port + PORTS_NEEDED - 1;
  console.error(`A port from ${port} to ${last} is taken. Is Ivro running already? PORT=… picks others.`);
  process.exit(1);
}
const root = await buildWeb({ onBuild: () => console.log('Building Ivro…') });
await serve({ root, port, isOffline: !values.online });
