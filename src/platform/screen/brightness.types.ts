/** The brightness of the app's own window, from 0 to 1. On a host without the facility, every call rejects. */
export interface BrightnessPort {
  get(): Promise<number>;
  set(level: number): Promise<void>;
  /** Hands the screen back to the system, whose level was `original` before the first change. */
  restore(original: number): Promise<void>;
}
