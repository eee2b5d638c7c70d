/*
 * Connects the player's subtitle style and track choices to a key-value store in both directions.
 * Each half starts one read in the background and subscribes at once, so a change made during the
 * read is not missed. Both settle that race in favour of the user: a newly chosen style makes the
 * stored one be ignored, while track choices are merged with the stored list before anything is
 * written.
 */
import type { Logger } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import { inBackground } from './guarded';
import type { PlayerController } from './player-controller';
import { parseSubtitleStyle } from './tracks/subtitle-settings';
import type { TrackMemory } from './tracks/track-memory';

export const SUBTITLE_STYLE_KEY = 'player.subtitleStyle';
export const TRACK_MEMORY_KEY = 'player.trackChoices';

type Storage = Pick<KeyValueRepository, 'get' | 'set'>;

/**
 * Loads the subtitle style and the track choices, and saves them as they change, until the returned function
 * is called.
 */
export function bindPlayerMemory(controller: PlayerController, kv: Storage, logger?: Logger): () => void {
  const unbindStyle = bindSubtitleStyle(controller, kv, logger);
  const unbindTracks = bindTrackChoices(controller.trackMemory, kv, logger);
  return () => {
    unbindStyle();
    unbindTracks();
  };
}

function bindSubtitleStyle(controller: PlayerController, kv: Storage, logger?: Logger): () => void {
  const initial = controller.getState().subtitleStyle;
  let lastSeen = initial;
  let isBound = true;

  inBackground(logger, 'subtitle_style_not_read', async () => {
    const stored = await kv.get(SUBTITLE_STYLE_KEY);
    // Compares identity: another object than `initial` means that a style was chosen while the
    // read was running, and that one must stay.
    if (!isBound || stored === null || controller.getState().subtitleStyle !== initial) return;
    // Set before the controller is told, so the listener below takes the change for a known one
    // and doesn't save what was just loaded.
    lastSeen = parseSubtitleStyle(stored);
    controller.setSubtitleStyle(lastSeen);
  });

  const unsubscribe = controller.subscribe(() => {
    const { subtitleStyle } = controller.getState();
    // The listener runs on every change of the player's state, so without this check each of them
    // would write the style.
    if (subtitleStyle === lastSeen) return;
    lastSeen = subtitleStyle;
    inBackground(logger, 'subtitle_style_not_saved', () => kv.set(SUBTITLE_STYLE_KEY, subtitleStyle));
  });

  return () => {
    isBound = false;
    unsubscribe();
  };
}

function bindTrackChoices(memory: TrackMemory, kv: Storage, logger?: Logger): () => void {
  let isRestored = false;
  let isBound = true;
  const restore = (stored: unknown) => {
    // The first read and one made by a save can overlap, so whichever finishes second must not
    // merge again. A failed read leaves `isRestored` false: the next save reads again, and writes
    // nothing if that fails too.
    if (!isRestored) memory.restore(stored);
    isRestored = true;
  };

  inBackground(logger, 'track_choices_not_read', async () => {
    const stored = await kv.get(TRACK_MEMORY_KEY);
    if (isBound) restore(stored);
  });

  const unsubscribe = memory.subscribe(() => {
    inBackground(logger, 'track_choices_not_saved', async () => {
      // The whole list is written each time, so the stored one must be merged in first.
      if (!isRestored) restore(await kv.get(TRACK_MEMORY_KEY));
      await kv.set(TRACK_MEMORY_KEY, memory.entries());
    });
  });

  return () => {
    isBound = false;
    unsubscribe();
  };
}
