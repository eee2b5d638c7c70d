// Runs before every command, on whatever Node.js the machine has: installs the packages when they
// are missing or stale. The commands themselves then run on the Node.js among those packages.
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';

const STAMP = 'node_modules/.installed-lock';

const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
if (!existsSync(STAMP) || readFileSync(STAMP, 'utf8') !== lock) {
  console.log('Installing the packages…');
  // npm writes this file last: without it, an installation was cut short.
  const command = existsSync('node_modules/.package-lock.json') ? 'install --no-save' : 'ci';
  const before = lastChange();
  const hasGroups = process.platform !== 'win32';
  if (hasGroups) {
    // An interrupted npm would live on for a minute, and undo what the next one installs.
    const killAll = () => process.kill(-npm.pid, 'SIGKILL');
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, killAll);
  }
  const npm = spawn(`npm ${command} --include=dev --no-audit --no-fund --loglevel=error`, {
    stdio: 'inherit',
    shell: true,
    detached: hasGroups,
  });
  const [status, killedBy] = await once(npm, 'exit');
  if (killedBy && lastChange() !== before) {
    console.log('Removing the half-installed packages…');
    rmSync('node_modules', { recursive: true, force: true, maxRetries: 5 });
  }
  if (status !== 0) process.exit(status ?? 1);
  writeFileSync(STAMP, lock);
}

/** When npm last added, replaced or removed a package. */
function lastChange() {
  if (!existsSync('node_modules')) return 0;
  const scopes = readdirSync('node_modules').filter((name) => name.startsWith('@'));
  return Math.max(...['', ...scopes].map((folder) => statSync(`node_modules/${folder}`).mtimeMs));
}
