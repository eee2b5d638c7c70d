import { execFile } from 'node:child_process';
import { join } from 'node:path';

/** Every command runs from there. This file's own place would mislead: benches run it from a bundle. */
export const PROJECT_ROOT = process.cwd();

export const EXPO_CLI = join(PROJECT_ROOT, 'node_modules/expo/bin/cli');
export const EXPO_VARIABLES = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_TYPESCRIPT_SETUP: '1' };

const MAX_OUTPUT_BYTES = 64 * 1024 * 1024;

/** Runs Expo's command line offline and quietly; what it printed is the message of a failure. */
export function runExpo(args: string[], variables: Record<string, string> = {}): Promise<void> {
  const env: NodeJS.ProcessEnv = {
    ...process.env,
    NODE_ENV: 'production',
    CI: '1',
    ...EXPO_VARIABLES,
    ...variables,
  };
  const options = { cwd: PROJECT_ROOT, env, maxBuffer: MAX_OUTPUT_BYTES };
  return new Promise((resolve, reject) => {
    execFile(process.execPath, [EXPO_CLI, ...args], options, (error, output, errorOutput) => {
      if (error) reject(new Error(`expo ${args.join(' ')} failed:\n${output}\n${errorOutput}`));
      else resolve();
    });
  });
}
