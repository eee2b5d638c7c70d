/*
 * Asks the zap service for a channel on air, announces it in a toast, then plays it with the list
 * it came with. The whole chain goes through `run`, which also gives the busy flag, and a
 * rejection at any step ends in the failure report.
 */
import { surpriseToast } from '@/core/playback';
import { useApp, useFailureReport, zapServiceFor } from '@/state';
import { haptic, useBusy, useToast } from '@/ui';

/** Starts a channel on air, other than the one that plays. One surprise runs at a time. */
export function useSurprise(): { surprise: () => void; busy: boolean } {
  const { services, player, playChannel } = useApp();
  const report = useFailureReport();
  const toast = useToast();
  const { isBusy, run } = useBusy();

  const start = async () => {
    const { item } = player.getState();
    // Only a live item has an id to pass as the current channel; any other item, or an idle
    // player, gives null.
    const result = await zapServiceFor(services).surprise({
      current: item?.kind === 'live' ? item.id : null,
    });
    if (!result) return toast('Rien à l’antenne pour le moment. Réessayez dans un instant.');
    haptic('success');
    toast(surpriseToast(result.channel.name, result.reason));
    await playChannel(result.channel, result.list);
  };

  const surprise = () =>
    void run(start).catch(report('surprise_failed', 'La surprise n’a pas pu démarrer. Réessayez.'));

  return { surprise, busy: isBusy };
}
