/*
 * Offers the genres of the summary as chips, between "Tout" and the adult chip. Genres go through
 * `change` and keep the search, language and order, while adult titles go through `replace` and
 * start afresh. A locked adult chip opens `AdultGate` first, and the grid follows once that
 * reports the unlocking.
 */
import { useState } from 'react';
import type { CatalogueSummary } from '@/core/vod';
import { AdultChip, AdultGate } from '@/features/adult';
import { Chip, ChipWrap } from '@/ui';
import { ALL_TITLES } from './catalogue-filter';
import type { FilterState } from './useCatalogueFilter';

type GenreChipsProps = { state: FilterState; summary: CatalogueSummary };

export function GenreChips({
  state: { filter, change, replace },
  summary: { genres, adult },
}: GenreChipsProps) {
  const [asksPin, setAsksPin] = useState(false);
  // Must run only when the lock is open, since `useCatalogueFilter` resets an adult filter as soon
  // as it finds the lock closed.
  const showAdult = () => replace({ adult: true });
  // "Tout" is the way out of a grid that "Tout voir" opened, even in a catalogue without genres.
  if (genres.length === 0 && !adult.available && !filter.all && !filter.toConfirm) return null;

  return (
    <ChipWrap>
      <Chip
        label="Tout"
        selected={filter.genre === null && !filter.adult && !filter.toConfirm}
        onPress={() => change(ALL_TITLES)}
      />
      {genres.map(({ genre, count }) => (
        <Chip
          key={genre}
          label={genre}
          count={count}
          selected={filter.genre === genre}
          onPress={() => change({ genre, adult: false })}
        />
      ))}
      {adult.available && (
        <AdultChip
          locked={adult.locked}
          count={adult.count}
          selected={filter.adult}
          onOpen={showAdult}
          onLocked={() => setAsksPin(true)}
        />
      )}
      <AdultGate visible={asksPin} onClose={() => setAsksPin(false)} onUnlocked={showAdult} />
    </ChipWrap>
  );
}
