import type { BrightnessPort } from './brightness.types';

/** No browser has this property. A page that wants to try the brightness gesture adds it. */
type DimmableScreen = Screen & { brightness?: number };

export const brightnessPort: BrightnessPort = {
  get: async () => readLevel(),
  set: writeLevel,
  restore: writeLevel,
};

function readLevel(): number {
  const { brightness }: DimmableScreen = window.screen;
  if (brightness === undefined) throw new Error('This browser cannot set the brightness');
  return brightness;
}

async function writeLevel(brightness: number): Promise<void> {
  readLevel();
  Object.assign(window.screen, { brightness });
}
