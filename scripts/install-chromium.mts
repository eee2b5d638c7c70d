import { spawnSync } from 'node:child_process';
import { findChromium } from '@host/chromium';

const INSTALL_COMMANDS = {
  'apt-get': 'apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq chromium',
  dnf: 'dnf install -y -q chromium',
  pacman: 'pacman -S --noconfirm --needed chromium',
  apk: 'apk add chromium',
};

if (!findChromium()) install();
if (!findChromium()) {
  console.error(
    'The journeys need Chromium, and it could not be installed from this system’s packages. ' +
      'Install Chromium or Chrome and put it on the PATH, or name its executable in IVRO_CHROMIUM.',
  );
  process.exit(1);
}

function install(): void {
  const [, command] =
    Object.entries(INSTALL_COMMANDS).find(([tool]) => !spawnSync(tool, ['--version']).error) ?? [];
  if (!command) return;
  console.log('Installing Chromium…');
  if (process.getuid?.() === 0) spawnSync('sh', ['-c', command], { stdio: 'inherit' });
  else spawnSync('sudo', ['sh', '-c', command], { stdio: 'inherit' });
}
