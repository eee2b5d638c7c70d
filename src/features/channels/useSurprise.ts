import { useRef, useState } from 'react';
import { surpriseToast } from '@/core/playback';
import { useApp, useLogger, zapServiceFor } from '@/state';
import { haptic, useToast } from '@/ui';

/** Starts a channel on air, other than the one that plays. One surprise runs at a time. */
export function useSurprise(): { surprise: () => void; busy: boolean } {
  const { services, player, playChannel } = useApp();
  const logger = useLogger();
  const toast = useToast();
  const [busy, setBusy] = useState(false);
  // A second tap can come before `busy` is drawn.
  const isRunning = useRef(false);

  const start = async () => {
    const { item } = player.getState();
    const result = await zapServiceFor(services).surprise({
      current: item?.kind === 'live' ? item.id : null,
    });
    if (!result) return toast('Rien à l’antenne pour le moment. Réessayez dans un instant.');
    haptic('success');
    toast(surpriseToast(result.channel.name, result.reason));
    await playChannel(result.channel, result.list);
  };

  const surprise = () => {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    start()
      .catch((error: unknown) => {
        logger.warn('surprise_failed', { error });
        toast('La surprise n’a pas pu démarrer. Réessayez.', 'error');
      })
      .finally(() => {
        isRunning.current = false;
        setBusy(false);
      });
  };

  return { surprise, busy };
}
