import { clamp, type Logger } from '@/core/base';
import type { BrightnessPort } from '@/platform';

/**
 * The brightness that the user sets in the full player, from the first drag until the system's level is
 * restored.
 */
export class BrightnessSession {
  private original: number | null = null;
  private current: number | null = null;
  private changed = false;

  constructor(
    private readonly port: BrightnessPort,
    private readonly logger: Logger,
  ) {}

  /** The level a drag starts from; null when it can't be read. */
  async begin(): Promise<number | null> {
    try {
      this.current ??= await this.port.get();
      this.original ??= this.current;
    } catch (error) {
      this.report(error);
    }
    return this.current;
  }

  set(level: number): void {
    this.current = clamp(level, 0, 1);
    this.changed = true;
    this.port.set(this.current).catch(this.report);
  }

  restore(): void {
    const { original, changed } = this;
    this.original = null;
    this.current = null;
    this.changed = false;
    if (changed && original !== null) this.port.restore(original).catch(this.report);
  }

  private readonly report = (error: unknown) => this.logger.debug('brightness_unavailable', { error });
}
