/*
 * Sets up a player that a test moves forward by hand, and builds the requests it plays. Engine and
 * controller share one clock, so an address answers when the test advances it. Parts given in
 * `deps` reach the controller, while the result still holds the clock and engine made here.
 */
import type { PlayItem, PlayRequest, PlayVariant } from '@/core/base';
import { PlayerController, type PlayerControllerDeps } from '@/core/playback';
import { DrivenClock } from './driven-clock';
import { ANSWER_DELAY_MS, ScriptedEngine } from './scripted-engine';

/** A controller over a scripted engine and a driven clock. Only the source "lost" has no credentials. */
export function createTestPlayer(deps: Partial<PlayerControllerDeps> = {}) {
  const clock = new DrivenClock();
  const engine = new ScriptedEngine(clock);
  const player = new PlayerController({
    engine,
    timers: clock,
    now: clock.now,
    credentials: async (sourceId) => (sourceId === 'lost' ? null : { username: 'ana', password: 'secret' }),
    ...deps,
  });
  /** Plays the request until its first address has answered. */
  async function start(request: PlayRequest): Promise<void> {
    // Not awaited, as the address answers once the next line moves the clock.
    void player.play(request);
    await clock.advance(ANSWER_DELAY_MS);
  }
  return { clock, engine, player, start };
}

/**
 * The path doubles as id and label, so a test can tell variants apart by it.
 */
export function variantAt(path: string, sourceId = 'main'): PlayVariant {
  return { id: path, sourceId, locator: `http://tv.test/${path}`, headers: null, label: path };
}

export function requestOf(
  kind: PlayItem['kind'],
  id: string,
  ...variants: (string | PlayVariant)[]
): PlayRequest {
  // Variants keep the order given; a text becomes one of the source 'main'.
  return {
    item: { kind, id, title: id, subtitle: null, artworkUrl: null },
    variants: variants.map((variant) => (typeof variant === 'string' ? variantAt(variant) : variant)),
  };
}
