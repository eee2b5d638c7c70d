import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { onAirLine, RowLogo } from '@/features/channels';
import { openVod } from '@/features/posters';
import {
  colors,
  FallbackPicture,
  Icon,
  MEDIA_ROW_THUMB,
  MediaRow,
  radius,
  T,
  useScreenLayout,
  whenLabel,
} from '@/ui';
import { type HistoryRow, historyLine } from './history';

type HistoryItemProps = { row: HistoryRow; now: number; onPlay: (channel: DecoratedChannel) => void };

export function HistoryItem({ row, now, onPlay }: HistoryItemProps) {
  const when = whenLabel(row.watchedAt, now);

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
  const line = historyLine(row, now);
  return (
    <MediaRow
      label={`${poster.title}, ${line}, ${when}`}
      thumb={
        <View style={styles.picture}>
          <FallbackPicture uri={poster.backdropUrl ?? poster.posterUrl}>
            <Icon name={row.kind === 'movie' ? 'film' : 'series'} color={colors.muted} />
          </FallbackPicture>
        </View>
      }
      title={poster.title}
      line={line}
      trailing={<When label={when} icon="right" />}
      onPress={() => openVod(poster)}
    />
  );
}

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
  picture: {
    ...MEDIA_ROW_THUMB,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.sm,
    backgroundColor: colors.raised,
  },
  when: { textAlign: 'right' },
});
