/*
 * Offers the current region and two ways to change it, by picking or by position. Both save
 * through `choose`, and a count of picks lets a search for the position notice that it has been
 * overtaken.
 */
import { useRef } from 'react';
import type { Region } from '@/core/base';
import type { RegionOption } from '@/core/cloud';
import { useEventsSettings } from '@/features/events';
import { useRegion } from '@/features/partners';
import { useFailureReport } from '@/state';
import { useBusy, useToast } from '@/ui';

const NO_POSITION = 'Position indisponible : choisissez votre région dans la liste.';

type RegionChoice = {
  current: Region;
  /** null goes back to the automatic region. */
  pick(option: RegionOption | null): void;
  followPosition(): void;
};

export function useRegionChoice(): RegionChoice {
  const { current, choose } = useRegion();
  const { locate } = useEventsSettings();
  const toast = useToast();
  const report = useFailureReport();
  const { run } = useBusy();
  // A ref, since a running search must see picks made after it started, which state captured by
  // its closure wouldn't show.
  const picks = useRef(0);

  async function locateRegion(): Promise<void> {
    const before = picks.current;
    const outcome = await locate();
    // That can take a while, and a region picked meanwhile stays.
    if (picks.current !== before) return;
    // Tested after the count, so a failed search says nothing once a region has been picked.
    if (outcome !== 'ok') return toast(NO_POSITION, 'error');
    await choose(null);
    toast('Région déduite de votre position approximative.');
  }

  return {
    current,
    pick(option) {
      // Counted before saving, and for null too: going back to automatic also overtakes a search.
      picks.current += 1;
      choose(option?.country ?? null, option?.subdivision).catch(report('region_not_saved'));
    },
    followPosition: () => void run(locateRegion).catch(report('position_not_saved', NO_POSITION)),
  };
}
