import { Emitter } from '@/core/base';
import { OPENER_PATH } from './deep-links';

/** The one way in for links, notifications and quick actions, which may all come before the router is there. */
export class Door {
  private readonly waiting: (() => void)[] = [];
  private readonly entries = new Emitter();
  private readonly pages = new Emitter();
  private isOpen = false;
  private hasBeenUsed = false;

  /** Whether something from outside has chosen where the app opens. */
  get wasUsed(): boolean {
    return this.hasBeenUsed;
  }

  /** Resolves once the router can navigate. */
  enter(): Promise<void> {
    this.hasBeenUsed = true;
    this.entries.emit();
    return this.isOpen ? Promise.resolve() : new Promise((admit) => this.waiting.push(admit));
  }

  /** For what covers the whole app, and must make way for whoever comes in. */
  onEnter(listener: () => void): () => void {
    return this.entries.subscribe(listener);
  }

  /** Says where whoever came in is being taken. The opener is no page: it mostly starts something playing. */
  announce(route: string): void {
    if (!route.startsWith(OPENER_PATH)) this.pages.emit();
  }

  /** For the full-screen player, which makes way for a page but stays for another channel. */
  onPage(listener: () => void): () => void {
    return this.pages.subscribe(listener);
  }

  /** Lets in whoever waits. The function it answers shuts the door for a new start of the app. */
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
