/*
 * Shows the given programme picks as a horizontal rail of cards under a French title. A press
 * plays the pick's channel through the app state and a long press opens that channel's sheet, so
 * neither acts on the programme itself.
 */
import type { ProgramPick } from '@/core/library';
import { useApp } from '@/state';
import { RailSection, railCardWidth, useScreenLayout } from '@/ui';
import { openChannelSheet } from './open-channel-sheet';
import { TonightCard } from './TonightCard';

type TonightRailProps = {
  picks: readonly ProgramPick[];
  title?: string;
  /** null leaves the line out. */
  why?: string | null;
};

/**
 * Only an undefined why takes the default line. A null gets past the default and turns into
 * undefined below.
 */
export function TonightRail({ picks, title = 'Ce soir', why = 'd’après le guide TV' }: TonightRailProps) {
  const { playChannel } = useApp();
  const { width, compact } = useScreenLayout();

  return (
    <RailSection
      title={title}
      why={why ?? undefined}
      data={picks}
      keyExtractor={({ channel, program }) => `${channel.id}@${program.start}`}
      itemWidth={railCardWidth('tonight', width, compact)}
      renderItem={({ item: pick }) => (
        <TonightCard
          pick={pick}
          onPress={() => playChannel(pick.channel)}
          onLongPress={() => openChannelSheet(pick.channel.id)}
        />
      )}
    />
  );
}
