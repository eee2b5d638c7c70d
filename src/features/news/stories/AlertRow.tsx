/*
 * Shows one world alert as a pressable card: a bar coloured by level, the title, the place and a
 * line of facts. The same facts serve the visible line and the spoken label. The row keeps no
 * state: the caller supplies the current time and receives the alert on a press.
 */
import { StyleSheet, View } from 'react-native';
import type { WorldAlert } from '@/core/cloud';
import { Card, cardStyles } from '@/features/news/list/Card';
import { colors, relativeTime, semantic, space, Text } from '@/ui';
import { LiveChip } from './LiveChip';
import { ALERT_CHIP, alertMeta } from './news-copy';

/**
 * An alert without a level has no entry here and gets the border colour instead.
 */
const LEVEL_COLORS = { red: semantic.live, orange: '#F08A2C', yellow: semantic.warn, green: semantic.ok };

type AlertRowProps = { alert: WorldAlert; now: number; onOpen(alert: WorldAlert): void };

export function AlertRow({ alert, now, onOpen }: AlertRowProps) {
  const { title, place, level, breaking } = alert;
  const facts = [alertMeta(alert), relativeTime(alert.at, now)];
  // `filter(Boolean)` drops an empty place, so the label doesn't hold two commas in a row.
  return (
    <Card
      label={[title, place, ...facts].filter(Boolean).join(', ')}
      onPress={() => onOpen(alert)}
      style={styles.row}
    >
      <View style={[styles.bar, { backgroundColor: level ? LEVEL_COLORS[level] : colors.border }]} />
      <View style={styles.body}>
        <View style={styles.head}>
          {breaking && <LiveChip label={ALERT_CHIP} />}
          <Text numberOfLines={1} style={[cardStyles.title, styles.title]}>
            {title}
          </Text>
        </View>
        {place ? (
          <Text numberOfLines={2} style={cardStyles.summary}>
            {place}
          </Text>
        ) : null}
        <Text style={cardStyles.meta}>{facts.join(' · ')}</Text>
      </View>
    </Card>
  );
}

/**
 * `flex: 1` leaves the title the width that the chip doesn't take, so a long title is cut and the
 * chip stays in view.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', maxWidth: 820, marginBottom: 10 },
  bar: { width: 5 },
  body: { flex: 1, gap: space.s1, padding: 14 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  title: { flex: 1 },
});
