/*
 * Builds the player's secondary controls and decides how many of them fit in the row.
 * `controlList` turns the state of the player into buttons, `rowCapacity` turns the layout into a
 * number, and `splitControls` uses that number to share the buttons between the row and the "more"
 * list. All of them are pure functions; state changes only when a control's `onPress` runs.
 */
import type { PlayerPopover } from '@/features/player/popovers/player-popover';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import type { IconName } from '@/ui';

/**
 * A lower rank keeps its place in the row longer. The keys also define the valid control ids, so a
 * new control needs a rank before it compiles.
 */
const CONTROL_RANK = {
  guide: 10,
  mute: 20,
  subtitles: 30,
  audio: 40,
  rate: 45,
  source: 60,
  sleep: 70,
  pip: 80,
  health: 90,
} as const;

/**
 * The order is the order of the presses: 1, 1.25, 1.5, 2, 0.75, then 1 again.
 */
const PLAYBACK_RATES = [1, 1.25, 1.5, 2, 0.75];
const TV_BUTTON_FITS_FROM_WIDTH = 380;
const ALL_FIT_FROM_WIDTH = 1100;

export type PlayerControl = {
  id: keyof typeof CONTROL_RANK;
  icon: IconName;
  label: string;
  /** Set on a control that is a toggle. */
  pressed?: boolean;
  onPress(): void;
};

/**
 * Only the number of variants matters here, so their type is left open.
 */
type ControlInputs = Pick<PlayerModel, 'view' | 'actions' | 'popover' | 'setPopover'> & {
  info: { variants: readonly unknown[] };
};

/** The secondary controls on offer for what plays. `sleepLabel` is null while no timer runs. */
export function controlList(inputs: ControlInputs, sleepLabel: string | null): PlayerControl[] {
  const { view, info, actions, popover, setPopover } = inputs;
  const { epg, pictureInPicture } = actions;
  // Builds a control that opens a popover, and closes it again if it is the one already open.
  // There is a single popover value, so opening one replaces another. `more` is excluded because
  // it has no rank and can't be a control itself.
  const opener = (id: Exclude<PlayerPopover, 'more'>, icon: IconName, label: string): PlayerControl => ({
    id,
    icon,
    label,
    pressed: popover === id,
    onPress: () => setPopover(popover === id ? null : id),
  });
  const guide: PlayerControl = {
    id: 'guide',
    icon: 'guide',
    label: epg.open ? 'Masquer les programmes (I)' : 'Programmes (I)',
    pressed: epg.open,
    onPress: epg.toggle,
  };
  const rate: PlayerControl = {
    id: 'rate',
    icon: 'clock',
    label: `Vitesse de lecture ${rateText(view.rate)}`,
    // The next rate is worked out at the press, from the rate of the view that this list was built
    // with.
    onPress: () => actions.setRate(nextRate(view.rate)),
  };
  const mute: PlayerControl = {
    id: 'mute',
    icon: view.muted ? 'mute' : 'audio',
    label: view.muted ? 'Réactiver le son (M)' : 'Couper le son (M)',
    onPress: actions.toggleMute,
  };
  // Guide and rate share the first entry, so a list never holds both. The order here has no effect
  // on the split, which sorts by rank; entries that aren't on offer are null and are filtered out
  // below.
  const controls: (PlayerControl | null)[] = [
    view.isLive ? guide : rate,
    opener('sleep', 'moon', sleepLabel ?? 'Veille'),
    opener('audio', 'speech', 'Langue audio'),
    opener('subtitles', 'cc', 'Sous-titres'),
    mute,
    opener('health', 'pulse', 'Réparer ce flux'),
    info.variants.length > 0 ? opener('source', 'quality', 'Source et qualité') : null,
    pictureInPicture && { id: 'pip', icon: 'pip', label: 'Image dans l’image', onPress: pictureInPicture },
  ];
  return controls.filter((control) => control !== null);
}

export function splitControls(
  controls: readonly PlayerControl[],
  capacity: number,
): { row: PlayerControl[]; more: PlayerControl[] } {
  // Sorting works in place, hence the copy of the caller's list. For a live channel with a
  // capacity of 2, guide (10) and mute (20) stay in the row and the rest goes to `more`. An
  // infinite capacity leaves `more` empty.
  const ranked = [...controls].sort((a, b) => CONTROL_RANK[a.id] - CONTROL_RANK[b.id]);
  return { row: ranked.slice(0, capacity), more: ranked.slice(capacity) };
}

type Room = { compact: boolean; width: number; behind: boolean; hasTvButton: boolean };

export function rowCapacity({ compact, width, behind, hasTvButton }: Room): number {
  // Behind the live edge, a phone's row makes room for "Revenir au direct".
  if (compact && behind) return 0;
  // On a compact screen 350 wide, a TV button leaves room for one control; at 380 or without that
  // button there is room for two.
  if (compact) return hasTvButton && width < TV_BUTTON_FITS_FROM_WIDTH ? 1 : 2;
  return width >= ALL_FIT_FROM_WIDTH ? Number.POSITIVE_INFINITY : 5;
}

/**
 * Writes the rate with a French decimal comma: 1.25 becomes "1,25×".
 */
export function rateText(rate: number): string {
  return `${String(rate).replace('.', ',')}×`;
}

export function nextRate(rate: number): number {
  // Two cases fall back to 1: the last rate has no successor, and an unknown rate has index -1,
  // which leads to the first entry.
  return PLAYBACK_RATES[PLAYBACK_RATES.indexOf(rate) + 1] ?? 1;
}
