/*
 * Lays channels out in a titled rail of cards: a press plays the channel, a long press opens its
 * sheet.
 */
import type { ReactNode } from 'react';
import type { DecoratedChannel } from '@/core/library';
import { useApp, useNow } from '@/state';
import { RailSection, railCardWidth, useScreenLayout } from '@/ui';
import { ChannelCard } from './ChannelCard';
import { openChannelSheet } from './open-channel-sheet';

type ChannelRailProps = {
  title: string;
  why?: string;
  /**
   * Also handed to `playChannel` beside the pressed channel, in the order shown.
   */
  channels: readonly DecoratedChannel[];
  more?: ReactNode;
};

export function ChannelRail({ title, why, channels, more }: ChannelRailProps) {
  const { playChannel } = useApp();
  const { width, compact } = useScreenLayout();
  // Read once for the whole rail, so that its cards measure progress against the same time.
  const now = useNow();

  return (
    <RailSection
      title={title}
      why={why}
      more={more}
      data={channels}
      keyExtractor={({ id }) => id}
      itemWidth={railCardWidth('channel', width, compact)}
      renderItem={({ item: channel }) => (
        <ChannelCard
          channel={channel}
          now={now}
          onPress={() => playChannel(channel, channels)}
          onLongPress={() => openChannelSheet(channel.id)}
        />
      )}
    />
  );
}
