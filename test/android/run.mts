// The stand-ins run outside Jest, out of reach of what `phone-engine.ts` takes away.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { startStandIns } from '@test/stand-ins';
import { startCloud } from '@test/stand-ins/cloud';

/**
 * Both must run before Jest starts, as their addresses go into its environment.
 */
const provider = await startStandIns();
const cloud = await startCloud();
/**
 * Further arguments go on to Jest, such as the path of one test.
 */
const jest = spawn(process.execPath, ['node_modules/jest/bin/jest.js', ...process.argv.slice(2)], {
  stdio: 'inherit',
  env: {
    ...process.env,
    IVRO_TEST_PLAYLIST: provider.playlistUrl(),
    IVRO_TEST_CLOUD: JSON.stringify(cloud.endpoint),
  },
});
const [code] = await once(jest, 'exit');
await Promise.all([provider.close(), cloud.close()]);
// The code is null when a signal ended Jest, which counts as a failure.
process.exitCode = code ?? 1;
