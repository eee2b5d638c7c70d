/*
 * Stands between a match page and its two sources, the match client and a channel lookup, so that
 * a failure in either reaches the page as a value: null for the detail, NO_CHANNELS for the
 * channels.
 */
import { type LiveMatch, type Logger, orNull } from '@/core/base';
import { type MatchChannels, NO_CHANNELS } from '@/core/library';
import type { MatchClient } from './match-client';
import type { MatchDetailResult } from './match-detail';

export type MatchFollowDeps = {
  client: Pick<MatchClient, 'cached' | 'detail'>;
  channels: (match: LiveMatch) => Promise<MatchChannels>;
  logger?: Logger;
};

/** What a match page asks for. Nothing here rejects. */
export class MatchFollowService {
  constructor(private readonly deps: MatchFollowDeps) {}

  cached(id: string): MatchDetailResult | null {
    return this.deps.client.cached(id);
  }

  detail(id: string): Promise<MatchDetailResult | null> {
    return orNull(() => this.deps.client.detail(id), this.deps.logger, 'detail_failed');
  }

  async channels(match: LiveMatch): Promise<MatchChannels> {
    // The fallback turns the null left by a failed lookup into an empty answer, so callers have no
    // null to handle.
    return (
      (await orNull(() => this.deps.channels(match), this.deps.logger, 'channels_failed')) ?? NO_CHANNELS
    );
  }
}
