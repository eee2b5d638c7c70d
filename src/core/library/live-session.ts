import { isRecord } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import type { LiveCategory } from './live-channels';

const SESSION_KEY = 'session';

/** Where the user was when the app was last open. */
export type LiveSession = {
  /** The last item whose playback started: a film or an episode just as well as a channel. */
  lastChannelId: string | null;
  route: string | null;
  category: LiveCategory;
  liveMode: 'discover' | 'guide';
  liveLanguages: readonly string[];
};

const DEFAULT_SESSION: LiveSession = {
  lastChannelId: null,
  route: null,
  category: 'all',
  liveMode: 'discover',
  liveLanguages: [],
};

export async function readSession(kv: KeyValueRepository): Promise<LiveSession> {
  return sessionOf(await kv.get(SESSION_KEY));
}

export async function saveSession(kv: KeyValueRepository, patch: Partial<LiveSession>): Promise<void> {
  await kv.update(SESSION_KEY, (stored) => ({ ...sessionOf(stored), ...patch }));
}

function sessionOf(stored: unknown): LiveSession {
  return { ...DEFAULT_SESSION, ...(isRecord(stored) ? stored : {}) };
}
