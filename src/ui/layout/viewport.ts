import { Emitter } from '@/core/base';

export type Viewport = { subscribe(callback: () => void): () => void };

/** Lets a scrolling page tell its children to check again whether they are on screen. */
export type ViewportSource = { viewport: Viewport; notify(): void };

const EDGE_MARGIN = 24;

export function createViewportSource(): ViewportSource {
  const moves = new Emitter();
  return { viewport: { subscribe: (callback) => moves.subscribe(callback) }, notify: () => moves.emit() };
}

export function isOnScreen(top: number, height: number, windowHeight: number): boolean {
  return height > 0 && top + EDGE_MARGIN < windowHeight && top + height > EDGE_MARGIN;
}
