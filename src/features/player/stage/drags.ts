/*
 * Turns a recognised gesture into its effect: another channel, a seek, or a new volume or
 * brightness. DRAGS picks the function that creates the drag; move() then gets the whole travel so
 * far, and end() closes it. Zaps and seeks wait for the release, so a cancelled touch leaves them
 * undone, while levels apply during the move and stay as they are.
 */
import type { PlayerController, ZapDirection } from '@/core/playback';
import { seekWindowOf } from '@/features/player/player-view';
import type { BrightnessSession } from './brightness-session';
import type { GestureReadout } from './gesture-readout';
import {
  levelAfterDrag,
  levelLabel,
  type Size,
  type StageGestureKind,
  scrubBubble,
  scrubTarget,
  type Travel,
  zapDirection,
} from './gesture-rules';

/** `vy` is the finger's vertical speed as it lifts, in pixels per millisecond. */
export type Release = { dy: number; vy: number };

/** One drag on the stage. Its travel counts from where it was recognised. */
export type Drag = {
  move(travel: Travel): void;
  /** Null when the system cancelled the touch. */
  end(release: Release | null): void;
};

export type DragContext = {
  player: PlayerController;
  brightness: BrightnessSession;
  readout: GestureReadout;
  size: Size;
  onZap(direction: ZapDirection): void;
  onZapHint(): void;
};

export const DRAGS: Record<StageGestureKind, (context: DragContext) => Drag> = {
  zap: zapDrag,
  scrub: scrubDrag,
  volume: volumeDrag,
  brightness: brightnessDrag,
};

function zapDrag({ readout, onZap, onZapHint }: DragContext): Drag {
  let hint: ZapDirection | null = null;
  return {
    move({ dy }) {
      // The speed is 0 here, so the hint rests on distance alone. end() adds the real speed, so
      // its outcome may differ from the last hint.
      const direction = zapDirection(dy, 0);
      if (direction === hint) return;
      hint = direction;
      if (direction === null) return readout.hide();
      onZapHint();
      readout.say(direction === 1 ? 'Chaîne suivante' : 'Chaîne précédente');
    },
    end(release) {
      readout.hide();
      const direction = release && zapDirection(release.dy, release.vy);
      if (direction) onZap(direction);
    },
  };
}

function scrubDrag({ player, readout, size }: DragContext): Drag {
  // The position at the start is the base for the whole drag, even as playback goes on. Targets
  // are computed from it and the total travel, so the moves don't add up.
  const { item, positionMs: baseMs } = player.getState();
  let targetMs = baseMs;
  return {
    move({ dx }) {
      // Read again at each move, as it can change during the drag. Without a window the last
      // target stays.
      const seekWindow = seekWindowOf(player.getState());
      if (!seekWindow) return;
      targetMs = scrubTarget(seekWindow, baseMs, dx, size.width);
      readout.show({ kind: 'scrub', ...scrubBubble(targetMs, baseMs) });
    },
    end(release) {
      // The next episode may have started under the finger.
      const isSameItem = player.getState().item?.id === item?.id;
      if (release && isSameItem && targetMs !== baseMs) player.seek(targetMs);
      readout.hideLater();
    },
  };
}

function volumeDrag(context: DragContext): Drag {
  const { player } = context;
  const { muted, volume } = player.getState();
  // A muted player starts from 0, so a drag upwards rises from silence instead of jumping to the
  // stored volume.
  const base = muted ? 0 : volume;
  return levelDrag(context, { name: 'Volume', base: () => base, set: (level) => player.setVolume(level) });
}

function brightnessDrag(context: DragContext): Drag {
  const { brightness } = context;
  let base: number | null = null;
  // Until the level arrives, base is null and moves are ignored; the first move after that applies
  // the whole travel. If it can't be read, the drag does nothing.
  void brightness.begin().then((level) => {
    base = level;
  });
  return levelDrag(context, { name: 'Luminosité', base: () => base, set: (level) => brightness.set(level) });
}

type Level = { name: string; base(): number | null; set(level: number): void };

function levelDrag({ readout, size }: DragContext, { name, base, set }: Level): Drag {
  let shownPercent: number | null = null;
  return {
    move({ dy }) {
      const from = base();
      if (from === null) return;
      const level = levelAfterDrag(from, dy, size.height);
      const percent = Math.round(level * 100);
      // Levels of 0.498 and 0.503 both round to 50, so going from one to the other sets nothing
      // and leaves the text alone.
      if (percent === shownPercent) return;
      shownPercent = percent;
      set(level);
      readout.say(levelLabel(name, level));
    },
    end: () => readout.hideLater(),
  };
}
