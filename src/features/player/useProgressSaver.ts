import { useEffect, useState } from 'react';
import { systemTimers } from '@/core/base';
import { useApp, useLogger } from '@/state';
import { ProgressSaver } from './progress-saver';

export function useProgressSaver(): ProgressSaver {
  const { platform, services, player, refresh } = useApp();
  const logger = useLogger();
  // The player's own timers keep running in picture in picture and with the screen off.
  const timers = platform.playerTimers ?? systemTimers;
  const [saver] = useState(() => new ProgressSaver({ player, vod: services.vod, timers, logger, refresh }));
  useEffect(() => saver.start(), [saver]);
  return saver;
}
