type Session = { isShown: boolean; playWhenReady: boolean; title: string | null };

/**
 * The foreground service that lets playback go on once the app is left, and its card among the notifications.
 * It leaves the foreground whenever the player is paused, and nobody gets back there from the background.
 */
export class PlaybackService {
  isAppInFront = true;
  isForeground = false;
  /** The card's title. The card outlives its source. */
  card: string | null = null;
  /** How often the app's other notifications went, as they do when the card comes or goes. */
  clearings = 0;
  private isShown = false;

  /** `title` is null without a source. */
  update({ isShown, playWhenReady, title }: Session): void {
    if (!playWhenReady || !isShown) this.isForeground = false;
    if (isShown !== this.isShown) {
      this.card = null;
      this.clearings += 1;
    }
    this.isShown = isShown;
    if (!isShown || title === null) return;
    this.card = title;
    if (playWhenReady) this.isForeground ||= this.isAppInFront;
  }
}
