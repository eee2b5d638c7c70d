import { reloadAppAsync } from 'expo';
import { File, Paths } from 'expo-file-system';
import { parseJson, WEEK_MS } from '@/core/base';
import { readDeviceSettings } from '@/core/cloud';
import type { AppRestart } from './restart.types';

/** An older mark is that of a restart that didn't come. */
const MARK_LIFE_MS = 60_000;

const zoneAtStart = readDeviceSettings().timeZone;

/** Undefined until the mark has been looked for. */
let restart: { route: string | null } | null | undefined;

export const appRestart: AppRestart | null = {
  isDue() {
    const { timeZone } = readDeviceSettings();
    const now = Date.now();
    // One of the zones may change its clocks before the next matches.
    const shown = [now, now + 4 * WEEK_MS];
    return shown.some((time) => clockIn(timeZone, time) !== clockIn(zoneAtStart, time));
  },
  async run(route) {
    const mark = markFile();
    mark.create({ intermediates: true, overwrite: true });
    await mark.write(JSON.stringify({ route, at: Date.now() }));
    await reloadAppAsync();
  },
  hasHappened: () => findRestart() !== null,
  takeRoute() {
    const found = findRestart();
    const route = found?.route ?? null;
    if (found) found.route = null;
    return route;
  },
};

/** What a clock there shows, which is the same on both sides of many borders. */
function clockIn(timeZone: string | null, time: number): string | null {
  try {
    const options = { day: 'numeric', hour: 'numeric', minute: 'numeric' } as const;
    return new Intl.DateTimeFormat('en', { ...options, timeZone: timeZone ?? undefined }).format(time);
  } catch {
    // The script engine doesn't know every name that a phone gives its zone.
    return timeZone;
  }
}

function markFile(): File {
  return new File(Paths.cache, 'restart');
}

function findRestart(): { route: string | null } | null {
  if (restart === undefined) restart = takeMark();
  return restart;
}

function takeMark(): { route: string | null } | null {
  const mark = markFile();
  if (!mark.exists) return null;
  const { route, at } = Object(parseJson(mark.textSync()));
  mark.delete();
  return typeof route === 'string' && Date.now() - at < MARK_LIFE_MS ? { route } : null;
}
