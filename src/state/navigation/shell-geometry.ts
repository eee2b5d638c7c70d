import type { ShellKind } from '@/ui';

export type NavMode = 'dock';

export type NowPlayingControl = 'back' | 'toggle' | 'forward' | 'expand' | 'close';

/** `margin` lies between the safe area and the dock. */
export const DOCK = { height: 64, margin: 10, side: 12 } as const;

/** The mini player bar; `gap` lies between the dock and the bar. */
export const NOW_PLAYING = { height: 68, gap: 8, side: 12 } as const;

const ROOM_ABOVE_CONTENT = 18;
const ROOM_BELOW_CONTENT = 16;
const EXPAND_FROM_WIDTH = 400;

/** A phone's shell is always a tab bar, and no other has a navigation of its own. */
export function navMode(_shell: ShellKind): NavMode {
  return 'dock';
}

export function dockBottom(safeBottom: number): number {
  return safeBottom + DOCK.margin;
}

/** What scrolling content keeps clear of. `playing` means that the mini bar is shown. */
export function contentInsets(chrome: {
  mode: NavMode;
  safeTop: number;
  safeBottom: number;
  playing: boolean;
}) {
  const miniBar = chrome.playing ? NOW_PLAYING.gap + NOW_PLAYING.height : 0;
  return {
    top: chrome.safeTop + ROOM_ABOVE_CONTENT,
    left: 0,
    bottom: dockTop(chrome.safeBottom) + miniBar + ROOM_BELOW_CONTENT,
  };
}

export function nowPlayingFrame({ width, safeBottom }: { mode: NavMode; width: number; safeBottom: number }) {
  return {
    left: NOW_PLAYING.side,
    width: width - 2 * NOW_PLAYING.side,
    bottom: dockTop(safeBottom) + NOW_PLAYING.gap,
  };
}

/** `width` is the bar's own. */
export function nowPlayingControls(width: number, { seekable }: { seekable: boolean }): NowPlayingControl[] {
  const transport: NowPlayingControl[] = seekable ? ['back', 'toggle', 'forward'] : ['toggle'];
  return width >= EXPAND_FROM_WIDTH ? [...transport, 'expand', 'close'] : [...transport, 'close'];
}

function dockTop(safeBottom: number): number {
  return dockBottom(safeBottom) + DOCK.height;
}
