import { setTimeout as sleep } from 'node:timers/promises';
import { folderSecrets } from '@test/support/folder-secrets';
import { openTestLibrary } from '@test/support/library';
import { bundledInput } from '@test/support/run-bundled';
import { openTestStore } from '@test/support/store';
import type { OriginInput } from '@/core/import';

// Adds, changes and removes sources until it is killed.
const { path, secretsFolder, origins } = bundledInput<{
  path: string;
  secretsFolder: string;
  origins: OriginInput[];
}>();
const anyOf = <T>(choices: T[]) => choices[Math.floor(Math.random() * choices.length)] as T;

// A phone's secret store takes its time, which gives the kills a chance to fall around its writes.
const secrets = folderSecrets(secretsFolder);
const { importer, library } = await openTestLibrary({
  store: await openTestStore(path),
  secrets: {
    ...secrets,
    set: (key, value) => secrets.set(key, value).then(() => sleep(10)),
    delete: (key) => sleep(10).then(() => secrets.delete(key)),
  },
});
// The first request loads Node's network code: better before the kill is timed.
await fetch('data:,');
process.send?.('starting');

for (;;) {
  const sources = await library.sources();
  if (sources.length < 2) await importer.addSource(anyOf(origins));
  else if (Math.random() < 0.6) await importer.removeSource(anyOf(sources).id);
  else await importer.updateSource(anyOf(sources).id, { name: '', origin: anyOf(origins) });
}
