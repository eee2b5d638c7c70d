// The two checks that Biome can't make: the order of the folders, and the phone's script engine.
import { globSync, readFileSync } from 'node:fs';
import { layerFaults } from './layers';
import { phoneEngineFaults } from './phone-engine';

// Not through `exclude`, which takes the brackets of a folder like "Ivro [2]" for a pattern.
const shipped = globSync('**/*.{ts,tsx}', { cwd: 'src' }).filter((path) => !path.includes('.test.'));
for (const file of shipped.map((path) => path.replaceAll('\\', '/'))) {
  const source = readFileSync(`src/${file}`, 'utf8');
  const faults = [...layerFaults(file, source), ...(file.includes('.web.') ? [] : phoneEngineFaults(source))];
  for (const fault of faults) console.error(`src/${file}: ${fault}`);
  if (faults.length > 0) process.exitCode = 1;
}
