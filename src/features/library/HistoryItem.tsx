/*
 * Draws one row of the history, for a channel or for a film or series. A channel row hands its
 * channel to `onPlay`, while the others open their poster through `openVod`. Both kinds fill the
 * same `MediaRow` and end with the time of watching and an icon.
 */
import { StyleSheet } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { onAirLine, RowLogo } from '@/features/channels';
import { openVod } from '@/features/posters';
import { colors, FallbackPicture, Icon, MediaRow, RowPicture, T, useScreenLayout, whenLabel } from '@/ui';
import { type HistoryRow, historyLine } from './history';

type HistoryItemProps = { row: HistoryRow; now: number; onPlay: (channel: DecoratedChannel) => void };

export function HistoryItem({ row, now, onPlay }: HistoryItemProps) {
  const when = whenLabel(row.watchedAt, now);

  // Returning here narrows the row for the code below to a film or a series, the only kinds that
  // have a poster and that `historyLine` accepts.
  if (row.kind === 'channel') {
    const { channel } = row;
    return (
      <MediaRow
        label={`${channel.name}, ${when}`}
        thumb={<RowLogo channel={channel} />}
        title={channel.name}
        line={onAirLine(channel)}
        trailing={<When label={when} icon="play" />}
        onPress={() => onPlay(channel)}
      />
    );
  }

  const { poster } = row;
  // Kept in a variable because it is both the visible line and a part of the row's label.
  const line = historyLine(row, now);
  return (
    <MediaRow
      label={`${poster.title}, ${line}, ${when}`}
      thumb={
        <RowPicture>
          <FallbackPicture uri={poster.backdropUrl ?? poster.posterUrl}>
            <Icon name={row.kind === 'movie' ? 'film' : 'series'} color={colors.muted} />
          </FallbackPicture>
        </RowPicture>
      }
      title={poster.title}
      line={line}
      trailing={<When label={when} icon="right" />}
      onPress={() => openVod(poster)}
    />
  );
}

/**
 * With a string pattern, `replace` changes only the first separator. A label without one stays on
 * a single line.
 */
function When({ label, icon }: { label: string; icon: 'play' | 'right' }) {
  const { compact } = useScreenLayout();
  return (
    <>
      <T variant="smallMeta" muted style={styles.when}>
        {/* On a narrow screen, the day above the hour leaves the title more room. */}
        {compact ? label.replace(' · ', '\n') : label}
      </T>
      <Icon name={icon} size={16} color={colors.muted} />
    </>
  );
}

const styles = StyleSheet.create({
  when: { textAlign: 'right' },
});
