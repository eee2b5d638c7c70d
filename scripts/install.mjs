// Runs before every command, on whatever Node.js the machine has: installs the packages when they
// are missing or stale. The commands themselves then run on the Node.js among those packages.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { withProcessLock } from '../host/process-lock.mjs';

const STAMP = 'node_modules/.installed-lock';

const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
if (!isInstalled()) {
  console.log('Installing the packages…');
  mkdirSync('build', { recursive: true });
  process.exitCode = await withProcessLock('build/install.lock', async (wasAbandoned) =>
    // Another command may have installed them meanwhile.
    isInstalled() ? 0 : install(wasAbandoned),
  );
}

function isInstalled() {
  return existsSync(STAMP) && readFileSync(STAMP, 'utf8') === lock;
}

/** Returns npm's exit code. */
async function install(wasCutShort) {
  // npm writes this file last. Where it stands, packages that are half unpacked would be taken for whole ones.
  const list = 'node_modules/.package-lock.json';
  if (wasCutShort) await rm(list, { force: true });
  const command = existsSync(list) ? 'install --no-save' : 'ci';
  const before = lastChange();
  const hasGroups = process.platform !== 'win32';
  if (hasGroups) {
    // An interrupted npm would live on for a minute, and undo what the next one installs.
    const killAll = () => {
      const isRunning = npm.exitCode === null && npm.signalCode === null;
      if (isRunning) process.kill(-npm.pid, 'SIGKILL');
    };
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, killAll);
    // Ctrl+Z doesn't stop npm either, so the turn is still to be held.
    process.on('SIGTSTP', () => {});
  }
  const npm = spawn(`npm ${command} --include=dev --no-audit --no-fund --loglevel=error`, {
    stdio: 'inherit',
    shell: true,
    detached: hasGroups,
  });
  const [status, killedBy] = await once(npm, 'exit');
  if (killedBy && lastChange() !== before) {
    console.log('Removing the half-installed packages…');
    await rm('node_modules', { recursive: true, force: true, maxRetries: 5 });
  }
  if (status === 0) writeFileSync(STAMP, lock);
  return status ?? 1;
}

/** When npm last added, replaced or removed a package. */
function lastChange() {
  if (!existsSync('node_modules')) return 0;
  const scopes = readdirSync('node_modules').filter((name) => name.startsWith('@'));
  return Math.max(...['', ...scopes].map((folder) => statSync(`node_modules/${folder}`).mtimeMs));
}
