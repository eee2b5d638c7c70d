/*
 * Checks that the app builds for Android: it exports the bundle, generates the native project in a
 * scratch folder, then compares the manifests found there and in the installed packages with the
 * two lists below. A step that fails skips the rest, and its message is printed with exit code 1.
 * Files are named relative to the working directory, so that has to be the project's root.
 */
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';
import { PROJECT_ROOT, runExpo } from '@host/expo';

const BUNDLE = 'build/android/bundle';
const PROJECT = 'build/android/project';
const MANIFEST = 'src/main/AndroidManifest.xml';

/** Kept apart from the app's configuration, so that no new permission comes in unnoticed. */
const INTENDED_PERMISSIONS = [
  'ACCESS_COARSE_LOCATION',
  'ACCESS_NETWORK_STATE',
  'CAMERA',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_MEDIA_PLAYBACK',
  'INTERNET',
  'POST_NOTIFICATIONS',
  'RECEIVE_BOOT_COMPLETED',
  'SCHEDULE_EXACT_ALARM',
  'USE_EXACT_ALARM',
  'VIBRATE',
].map((name) => `android.permission.${name}`);

/**
 * Matched as literal text anywhere in the app's own manifest, so a different spacing or order of
 * values counts as missing. Library manifests aren't searched for these.
 */
const INTENDED_SETTINGS = [
  'android:allowBackup="false"',
  'android:supportsRtl="false"',
  'android:usesCleartextTraffic="true"',
  'android:supportsPictureInPicture="true"',
  'android:foregroundServiceType="mediaPlayback"',
  'android:screenOrientation="unspecified"',
  'android:configChanges="keyboard|keyboardHidden|orientation|screenSize|screenLayout|uiMode|smallestScreenSize|assetsPaths|navigation"',
  'android:scheme="ivro"',
];

async function buildAndroid(): Promise<void> {
  await runExpo(['export', '--platform', 'android', '--output-dir', BUNDLE]);
  console.log(`The Android bundle compiles: ${BUNDLE}`);

  await prebuildOnCopy();
  const faults = faultsOf(readFileSync(join(PROJECT, 'android/app', MANIFEST), 'utf8'));
  if (faults.length > 0) throw new Error(`The Android manifest is not as intended:\n${faults.join('\n')}`);
  console.log(`The Android manifest has exactly the intended permissions: ${PROJECT}/android`);
}

/** `expo prebuild` leaves a folder in the project it runs in, and may rewrite its package.json. */
async function prebuildOnCopy(): Promise<void> {
  // Whatever an earlier run generated would otherwise mix with the new project. The link to
  // `node_modules` is removed as a link, without touching the packages behind it.
  rmSync(PROJECT, { recursive: true, force: true });
  mkdirSync(PROJECT, { recursive: true });
  for (const name of ['package.json', 'app.config.ts', 'assets']) {
    cpSync(name, join(PROJECT, name), { recursive: true });
  }
  // Stands in for the install that `--no-install` skips. Only Windows heeds the link type: a
  // junction needs no special rights there, but does need an absolute target.
  symlinkSync(join(PROJECT_ROOT, 'node_modules'), join(PROJECT, 'node_modules'), 'junction');
  await runExpo(['prebuild', PROJECT, '--platform', 'android', '--no-install']);
}

function faultsOf(manifest: string): string[] {
  // Gradle adds the permissions of every library, but for those that the app's manifest removes.
  const entries = [manifest, ...libraryManifests()].flatMap(permissionEntriesOf);
  const removed = entries.filter(({ isRemoval }) => isRemoval).map(({ name }) => name);
  // With CAMERA asked for by two libraries, the set keeps one entry. If a manifest also marks it
  // for removal, it drops out here, and is then reported as missing because it is an intended one.
  const asked = [...new Set(entries.map(({ name }) => name))].filter((name) => !removed.includes(name));
  return [
    ...asked.filter((name) => !INTENDED_PERMISSIONS.includes(name)).map((name) => `unwanted: ${name}`),
    ...INTENDED_PERMISSIONS.filter((name) => !asked.includes(name)).map((name) => `missing: ${name}`),
    ...INTENDED_SETTINGS.filter((setting) => !manifest.includes(setting)).map(
      (setting) => `missing: ${setting}`,
    ),
  ];
}

function libraryManifests(): string[] {
  // The lock file's keys are folders such as `node_modules/expo-camera`, nested ones included, so
  // indirect dependencies are covered too.
  const { packages } = JSON.parse(readFileSync('package-lock.json', 'utf8'));
  return Object.keys(packages)
    .map((folder) => join(folder, 'android', MANIFEST))
    .filter((path) => existsSync(path))
    .map((path) => readFileSync(path, 'utf8'));
}

function permissionEntriesOf(manifest: string): { name: string; isRemoval: boolean }[] {
  // Comments go first, so that a permission that is commented out doesn't count. An element
  // without a readable name stands for itself below, and so turns up as unwanted.
  const elements = manifest.replace(/<!--[\s\S]*?-->/g, '').match(/<uses-permission[^>]*>/g) ?? [];
  return elements.map((element) => ({
    name: /android:name="([^"]+)"/.exec(element)?.[1] ?? element,
    isRemoval: element.includes('tools:node="remove"'),
  }));
}

buildAndroid().catch((error: Error) => {
  console.error(error.message);
  process.exitCode = 1;
});
