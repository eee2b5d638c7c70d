/*
 * Turns an engine's callbacks into a recorded list and awaitable events for the scenarios. One
 * lasting subscription fills events, while each next adds a short one of its own.
 */
import type { EngineEvent, MediaSource, PlayerEngine } from '@/core/playback';

type EventOf<Type> = Extract<EngineEvent, { type: Type }>;

/** Records an engine's events from now on. */
export function watchEngine(engine: PlayerEngine) {
  const events: EngineEvent[] = [];
  engine.subscribe((event) => events.push(event));
  return {
    events,
    ofType: <Type extends EngineEvent['type']>(type: Type) =>
      events.filter((event): event is EventOf<Type> => event.type === type),
    load(url: string, source: Partial<MediaSource> = {}) {
      // Fields in source override these defaults, and play follows at once without waiting for the
      // load.
      engine.load({ url, container: 'mp4', headers: null, live: false, startAtMs: 0, ...source });
      engine.play();
    },
    /** The next event of this type; an error that comes first rejects. */
    next: <Type extends EngineEvent['type']>(type: Type) =>
      new Promise<EventOf<Type>>((resolve, reject) => {
        // Sees only events sent after this call, not recorded ones. The wanted type is tested
        // first, so waiting for "error" resolves.
        const stop = engine.subscribe((event) => {
          if (event.type === type) resolve(event as EventOf<Type>);
          else if (event.type === 'error') reject(new Error(event.error.detail));
          else return;
          stop();
        });
      }),
  };
}
