import { isRunning, type PlayerController } from '@/core/playback';

/**
 * Keeps the player small and silent while the partner browser covers it, also when a stream or the next
 * episode starts by itself. The function that this returns resumes what it paused.
 */
export function pauseUnderBrowser(player: PlayerController): () => void {
  let hasPaused = false;
  // An engine takes a moment to report the pause, and publishes other changes meanwhile.
  let isPausing = false;

  function hold(): void {
    const { presentation, status } = player.getState();
    if (!isRunning(status)) {
      isPausing = false;
    } else if (!isPausing) {
      hasPaused = true;
      isPausing = true;
      player.togglePause();
    }
    if (presentation === 'full') player.setPresentation('mini');
  }

  const unsubscribe = player.subscribe(hold);
  hold();
  return () => {
    unsubscribe();
    if (hasPaused && player.getState().status === 'paused') player.togglePause();
  };
}
