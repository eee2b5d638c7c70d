export const motion = { toastLifetime: 2200, idleTimeout: 2600 } as const;

export const duration = { fast: 160, base: 260, reveal: 560, shimmer: 1400, kenBurns: 12_000 } as const;

/** Control points of cubic Bézier curves. */
export const easing = {
  standard: [0.2, 0.7, 0.2, 1],
  enter: [0.16, 1, 0.3, 1],
  exit: [0.4, 0, 1, 1],
} as const;

export const spring = {
  press: { damping: 20, stiffness: 380, mass: 0.6 },
  sheet: { damping: 26, stiffness: 260, mass: 0.9 },
  gentle: { damping: 18, stiffness: 200, mass: 0.8 },
} as const;

export const stagger = { step: 45, cap: 6 } as const;

export const travel = { pressScale: 0.97, enter: 14, sheetDrop: 36, toast: 12, hoverLift: 2 } as const;

export const kenBurns = { minScale: 1.02, maxScale: 1.1, drift: 0.025 } as const;

/** How long a leaving sheet or toast stays mounted: its exit, and a little to spare. */
export const EXIT_PRESENCE_MS = duration.fast + 40;
