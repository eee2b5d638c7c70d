/*
 * Shows the picks now on air as a rail of channel cards, each with the reason it was picked.
 */
import type { OnAirPick } from '@/core/library';
import { useApp, useNow } from '@/state';
import { RailSection, railCardWidth, rhythm, useContentWidth, useScreenLayout } from '@/ui';
import { ChannelCard } from './ChannelCard';
import { fillRowWidth } from './fill-row-width';
import { openChannelSheet } from './open-channel-sheet';

export function OnAirRail({ picks, top }: { picks: readonly OnAirPick[]; top?: number }) {
  const { playChannel } = useApp();
  const { width, compact, pad } = useScreenLayout();
  // The rail's width without the padding on its two sides. It only counts on screens that aren't
  // compact, where `fillRowWidth` sizes the cards; compact ones keep `base`.
  const available = useContentWidth() - 2 * pad;
  const now = useNow();
  const base = railCardWidth('channel', width, compact);
  // `playChannel` takes plain channels, so the reasons are dropped here and the order of the picks
  // is kept.
  const channels = picks.map(({ channel }) => channel);

  return (
    <RailSection
      title="À l’antenne pour vous"
      why="en ce moment, d’après ce que vous regardez"
      top={top}
      data={picks}
      keyExtractor={({ channel }) => channel.id}
      itemWidth={compact ? base : fillRowWidth({ count: picks.length, base, available, gap: rhythm.railGap })}
      renderItem={({ item: { channel, reason } }) => (
        <ChannelCard
          channel={channel}
          reason={reason}
          now={now}
          onPress={() => playChannel(channel, channels)}
          onLongPress={() => openChannelSheet(channel.id)}
        />
      )}
    />
  );
}
