import { Emitter } from '@/core/base';
import { OPENER_PATH } from './deep-links';

/**
 * The single entry point for links, notifications and quick actions, which may all arrive before the router
 * is ready.
 */
export class Door {
  private readonly waiting: (() => void)[] = [];
  private readonly entries = new Emitter();
  private readonly pages = new Emitter();
  private isOpen = false;
  private hasBeenUsed = false;

  /** Whether a link, a notification or a quick action has chosen where the app opens. */
  get wasUsed(): boolean {
    return this.hasBeenUsed;
  }

  /** Resolves once the router can navigate. */
  enter(): Promise<void> {
    this.hasBeenUsed = true;
    this.entries.emit();
    return this.isOpen ? Promise.resolve() : new Promise((admit) => this.waiting.push(admit));
  }

  /**
   * For overlays that cover the whole app, and must close when a link, a notification or a quick action
   * arrives.
   */
  onEnter(listener: () => void): () => void {
    return this.entries.subscribe(listener);
  }

  /**
   * Announces the route being opened from outside. The opener doesn't count as a page: it mostly starts
   * playback.
   */
  announce(route: string): void {
    if (!route.startsWith(OPENER_PATH)) this.pages.emit();
  }

  /** For the full-screen player, which makes way for a page but stays for another channel. */
  onPage(listener: () => void): () => void {
    return this.pages.subscribe(listener);
  }

  /**
   * Releases the callers that are waiting. The returned function closes the door again, for a restart of the
   * app.
   */
  open(): () => void {
    this.isOpen = true;
    for (const admit of this.waiting.splice(0)) admit();
    return () => {
      this.isOpen = false;
      this.hasBeenUsed = false;
    };
  }
}

export const door = new Door();
