/*
 * Shares picks texts through the platform's share function, with failures going to the log through
 * orNull instead of to the caller.
 */
import { orNull } from '@/core/base';
import { myLatestResult, type PicksBoard, type PicksService, resultShareText } from '@/core/picks';
import { sharing } from '@/platform';
import { useLogger } from '@/state';
import { useToast } from '@/ui';

export function useShare(service: PicksService) {
  const toast = useToast();
  const logger = useLogger();

  async function shareText(text: string): Promise<void> {
    const outcome = await orNull(() => sharing.shareText(text), logger, 'picks_not_shared');
    // A copy leaves nothing visible on screen, so that outcome alone gets a toast.
    if (outcome === 'copied') toast('Message copié');
  }

  async function shareLatestResult(board: PicksBoard): Promise<void> {
    // Without a result, no invite link is requested.
    const result = myLatestResult(board);
    if (result) await shareText(resultShareText(result, await service.inviteLink(board.room.code)));
  }

  return { shareText, shareLatestResult };
}
