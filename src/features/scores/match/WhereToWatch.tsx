/*
 * Shows where a match can be watched: a spinner during the lookup, then a title, the viewer's own
 * channels, an optional note and the channels in other languages. `watchSummary` words the title
 * and the note, while the rows come straight from `channels`. Each press, on a row or on a chip,
 * ends in `onWatch`.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { MatchChannelRow, MatchChannels } from '@/core/library';
import { languageName, watchSummary } from '@/core/sports';
import { colors, Icon, space, T } from '@/ui';
import { LiveChips } from './LiveChips';
import { WatchRow } from './WatchRow';

type WhereToWatchProps = {
  /** Undefined while they are being looked up. */
  channels: MatchChannels | undefined;
  /**
   * Together with `finished` this only affects the wording of the summary; it doesn't filter or
   * reorder the rows here.
   */
  preferred: readonly string[];
  finished: boolean;
  onWatch: (row: MatchChannelRow) => void;
};

export function WhereToWatch({ channels, preferred, finished, onWatch }: WhereToWatchProps) {
  // Only a pending lookup stops here. A result with two empty lists goes on and still shows its
  // title.
  if (!channels) {
    return (
      <ActivityIndicator aria-label="Recherche des chaînes" color={colors.muted} style={styles.spinner} />
    );
  }

  const { mine, others } = channels;
  const { title, note } = watchSummary(channels, preferred, finished);
  // These rows go to `LiveChips` and are filtered out of the plain list below, so none appears
  // twice.
  const multiplexRows = mine.filter(({ multiplex }) => multiplex);
  // The set keeps the first of each name: channels in English, Spanish and English again give two
  // languages, in that order.
  const languages = [...new Set(others.map(({ language }) => languageName(language)))];
  // Called once per group, so a channel's id has to be unique only within its own group.
  const listOf = (rows: readonly MatchChannelRow[]) =>
    rows.map((row) => <WatchRow key={row.channel.id} row={row} onPress={() => onWatch(row)} />);

  return (
    <View role="group" aria-label={title} style={styles.block}>
      <View style={styles.head}>
        <Icon name="tv" color={colors.accent} />
        <T role="heading" style={[styles.heading, styles.title]}>
          {title}
        </T>
      </View>
      {listOf(mine.filter(({ multiplex }) => !multiplex))}
      {multiplexRows.length > 0 && <LiveChips rows={multiplexRows} onWatch={onWatch} />}
      {note && (
        <T variant="meta" muted style={styles.note}>
          {note}
        </T>
      )}
      {others.length > 0 && (
        <View style={[styles.head, styles.subHead]}>
          <Icon name="globe" size={16} color={colors.muted} />
          <T variant="ui" muted role="heading" style={styles.heading}>
            {`Dans une autre langue (${languages.join(', ')})`}
          </T>
        </View>
      )}
      {listOf(others)}
    </View>
  );
}

const styles = StyleSheet.create({
  // As high as the title and two channels, the usual result.
  spinner: { height: 163 },
  block: { gap: space.s1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s2, marginBottom: space.s1 },
  subHead: { marginTop: space.s3 },
  heading: { flex: 1 },
  title: { fontSize: 16, fontWeight: '700' },
  note: { lineHeight: 19 },
});
