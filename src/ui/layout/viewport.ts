export type Viewport = { subscribe(callback: () => void): () => void };

/** How a scrolling page tells what it holds to look again whether it is on screen. */
export type ViewportSource = { viewport: Viewport; notify(): void };

const EDGE_MARGIN = 24;

export function createViewportSource(): ViewportSource {
  const callbacks = new Set<() => void>();
  return {
    viewport: {
      subscribe(callback) {
        callbacks.add(callback);
        return () => callbacks.delete(callback);
      },
    },
    notify() {
      for (const callback of [...callbacks]) callback();
    },
  };
}

export function isOnScreen(top: number, height: number, windowHeight: number): boolean {
  return height > 0 && top + EDGE_MARGIN < windowHeight && top + height > EDGE_MARGIN;
}
