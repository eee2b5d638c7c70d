/*
 * Shows the programmes that match the user's envies as a rail of cards, with one channel sheet
 * shared by the whole rail. A card that asks for other channels stores its hit's key here, and
 * each render looks that hit up again in the current list. The sheet therefore follows fresh data,
 * and disappears if its hit leaves the list.
 */
import { type ReactNode, useState } from 'react';
import type { InterestHit } from '@/core/interests';
import { HOME_TITLE, HOME_WHY } from '@/features/envies/envies-copy';
import { ChannelPicker, watchOnLabel } from '@/features/matches';
import { useApp } from '@/state';
import { RailSection } from '@/ui';
import { HitCard } from './HitCard';

const CARD_WIDTH = 280;

type HitRailProps = { hits: readonly InterestHit[]; now: number; more: ReactNode };

export function HitRail({ hits, now, more }: HitRailProps) {
  const { playChannel } = useApp();
  // The sheet is held here, by key: a recycled card would pass it on to another programme.
  const [sheet, setSheet] = useState<{ key: string; isOpen: boolean } | null>(null);
  // With no sheet the key compared is undefined, which no hit has, so nothing is found. Closing
  // keeps the key and just sets isOpen to false, so the picker stays mounted with its content
  // while it hides.
  const asked = hits.find((hit) => keyOf(hit) === sheet?.key);

  return (
    <>
      <RailSection
        title={HOME_TITLE}
        why={HOME_WHY}
        more={more}
        data={hits}
        keyExtractor={keyOf}
        itemWidth={CARD_WIDTH}
        renderItem={({ item: hit }) => (
          <HitCard
            hit={hit}
            now={now}
            onWatch={(channel) => playChannel(channel, hit.channels)}
            onOtherChannels={() => setSheet({ key: keyOf(hit), isOpen: true })}
          />
        )}
      />
      {sheet && asked && (
        <ChannelPicker
          visible={sheet.isOpen}
          title="Autres chaînes"
          sub={asked.title}
          choices={asked.channels.slice(1).map((channel) => ({
            channel,
            label: watchOnLabel(channel.name),
            // The sheet leaves out the first channel, but playback still receives the full list:
            // with three channels it offers the second and third, and passes on three.
            onPick: () => playChannel(channel, asked.channels),
          }))}
          onClose={() => setSheet({ ...sheet, isOpen: false })}
        />
      )}
    </>
  );
}

/**
 * The interest id is part of the key so that two interests with the same hit key stay distinct.
 * The rail and the sheet must both use this function, or the lookup would miss.
 */
function keyOf({ interestId, key }: InterestHit): string {
  return `${interestId}-${key}`;
}
