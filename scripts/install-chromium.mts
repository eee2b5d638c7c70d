import { spawnSync } from 'node:child_process';
import { findChromium } from '@host/chromium';

/** For each package manager: how it installs, and its names for Roboto, Noto Serif and the colour emoji. */
const MANAGERS = {
  'apt-get': {
    command: 'apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq',
    fonts: 'fonts-roboto-unhinted fonts-noto-core fonts-noto-color-emoji',
  },
  dnf: {
    command: 'dnf install -y -q',
    fonts: 'google-roboto-fonts google-noto-serif-fonts google-noto-color-emoji-fonts',
  },
  pacman: { command: 'pacman -S --noconfirm --needed', fonts: 'ttf-roboto noto-fonts noto-fonts-emoji' },
  apk: { command: 'apk add', fonts: 'font-roboto font-noto font-noto-emoji' },
};
const ANDROID_FONTS = ['Roboto', 'Noto Serif', 'Noto Color Emoji'];

const isRoot = process.getuid?.() === 0;
const [, manager] = Object.entries(MANAGERS).find(([tool]) => !spawnSync(tool, ['--version']).error) ?? [];

if (manager && !findChromium()) install('Chromium', `${manager.command} chromium`, []);
if (!findChromium()) downloadChromium();
// A download brings none of the libraries that a desktop has.
if (findChromium() && !canRunChromium()) runPlaywright('install-deps', 'chromium');
// Screenshots only look better with them: not worth a password, nor a failure.
if (manager && !hasAndroidFonts()) install('Android’s fonts', `${manager.command} ${manager.fonts}`, ['-n']);
if (!canRunChromium()) {
  console.error(
    'The journeys need Chromium, and it could not be installed from this system’s packages. ' +
      'Install Chromium or Chrome and put it on the PATH, or name its executable in IVRO_CHROMIUM.',
  );
  process.exit(1);
}

function install(what: string, command: string, sudoFlags: string[]): void {
  console.log(`Installing ${what}…`);
  if (isRoot) spawnSync('sh', ['-c', command], { stdio: 'inherit' });
  else spawnSync('sudo', [...sudoFlags, 'sh', '-c', command], { stdio: 'inherit' });
}

/** For systems whose packages bring none, such as macOS. */
function downloadChromium(): void {
  console.log('Downloading Chromium…');
  runPlaywright('install', '--no-shell', 'chromium');
}

function runPlaywright(...args: string[]): void {
  spawnSync(process.execPath, ['node_modules/playwright-core/cli.js', ...args], { stdio: 'inherit' });
}

function canRunChromium(): boolean {
  const chromium = findChromium();
  return chromium !== null && spawnSync(chromium, ['--version']).status === 0;
}

function hasAndroidFonts(): boolean {
  return ANDROID_FONTS.every((family) => spawnSync('fc-list', ['--quiet', family]).status === 0);
}
