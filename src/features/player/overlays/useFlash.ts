import { useEffect, useState } from 'react';
import { keepFresh, MINUTE_MS, systemTimers } from '@/core/base';
import type { FlashItem } from '@/core/cloud';
import { useApp } from '@/state';

const FLASH_REFRESH_MS = 5 * MINUTE_MS;
const FLASH_ROTATE_MS = 10_000;

/** The breaking news to show now: one after the other, of those that the user hasn't dismissed. */
export function useFlash(isActive: boolean): { flash: FlashItem | undefined; dismiss(key: string): void } {
  const { news } = useApp().services;
  const [items, setItems] = useState(() => news.flash());
  const [dismissed, setDismissed] = useState<readonly string[]>([]);
  const [turn, setTurn] = useState(0);

  useEffect(() => {
    if (!isActive) return;
    const read = () => setItems(news.flash());
    // Read even when the feed is the same: a story is only breaking for a while.
    const refresh = () => news.refresh().then(read);
    const unsubscribe = news.subscribe(read);
    const stopRefreshing = keepFresh(systemTimers, FLASH_REFRESH_MS, refresh);
    return () => {
      unsubscribe();
      stopRefreshing();
    };
  }, [news, isActive]);

  const candidates = items.filter(({ key }) => !dismissed.includes(key));
  const count = candidates.length;
  useEffect(
    () => (count > 1 ? systemTimers.every(FLASH_ROTATE_MS, () => setTurn((last) => last + 1)) : undefined),
    [count],
  );

  return { flash: candidates[turn % count], dismiss: (key) => setDismissed((keys) => [...keys, key]) };
}
