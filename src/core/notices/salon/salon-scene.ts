import { clamp, type LiveMatch, MINUTE_MS } from '@/core/base';
import type { Channel, Program } from '@/core/store';
import type { Poster } from '@/core/vod';

/** Scoreboards take a moment to show that a match has started. */
export const KICK_OFF_GRACE_MS = MINUTE_MS;

/** What the salon reads of a news story. A scene carries the caller's whole story. */
export type SalonStory = { key: string; title: string; image?: string | null; breaking?: boolean };

export type SalonProgram = Pick<Program, 'title' | 'start' | 'end' | 'category'>;

type SceneBase = {
  id: string;
  /** It comes from one of the user's envies. */
  wanted: boolean;
  endsAt: number | null;
};

export type ChannelScene = SceneBase & {
  kind: 'channel';
  channel: Pick<Channel, 'id' | 'name' | 'logoUrl'>;
  program: SalonProgram;
  next: SalonProgram | null;
  reason: string | null;
};

export type SalonScene<Story extends SalonStory = SalonStory> =
  | ChannelScene
  | (SceneBase & { kind: 'match'; match: LiveMatch })
  | (SceneBase & { kind: 'news'; story: Story })
  | (SceneBase & { kind: 'film'; poster: Poster });

/** How far a channel's programme has gone, from 0 to 1; 0 for the other scenes. */
export function sceneProgress(scene: SalonScene, now: number): number {
  if (scene.kind !== 'channel') return 0;
  const { start, end } = scene.program;
  return end > start ? clamp((now - start) / (end - start), 0, 1) : 0;
}
