// The provider runs outside Jest, out of reach of what `phone-engine.ts` takes away.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { startStandIns } from '@test/stand-ins';

const provider = await startStandIns();
const jest = spawn(process.execPath, ['node_modules/jest/bin/jest.js', ...process.argv.slice(2)], {
  stdio: 'inherit',
  env: { ...process.env, IVRO_TEST_PLAYLIST: provider.playlistUrl() },
});
const [code] = await once(jest, 'exit');
await provider.close();
process.exitCode = code ?? 1;
