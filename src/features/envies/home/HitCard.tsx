/*
 * Draws one programme found for an envie: its status and start time, its title, why it was found,
 * and a button to watch it. The first channel gets that button, and the others are reached through
 * a second one. The parent passes the current time and handles both presses, so the card keeps no
 * state.
 */
import { StyleSheet, View } from 'react-native';
import type { InterestHit } from '@/core/interests';
import type { DecoratedChannel } from '@/core/library';
import { matchStatus, otherChannelsLabel, watchOnLabel, withoutTime } from '@/features/matches';
import { cardStyles } from '@/features/news';
import { Button, colors, fonts, hhmm, radius, space, T, tabular } from '@/ui';

type HitCardProps = {
  hit: InterestHit;
  now: number;
  /**
   * Receives the channel to play, whereas onOtherChannels receives nothing: the parent must
   * already know which hit the card shows.
   */
  onWatch: (channel: DecoratedChannel) => void;
  onOtherChannels: () => void;
};

export function HitCard({ hit, now, onWatch, onOtherChannels }: HitCardProps) {
  const { title, reason, mainEvent, channels } = hit;
  // The order of the channels decides which one is offered. A hit without any has nothing to
  // watch, so no card is drawn.
  const [main] = channels;
  if (!main) return null;
  // The spoken label uses the whole text, while the screen shows it through withoutTime, as the
  // start time has its own place beside it.
  const { text, live } = matchStatus(hit, now);
  const tone = live ? colors.accent : colors.muted;
  // Three channels pass 2 and a single one passes 0. An empty label leaves the second button out.
  const othersLabel = otherChannelsLabel(channels.length - 1);

  return (
    <View style={[cardStyles.surface, styles.card]}>
      {mainEvent && <View style={styles.rule} />}
      <View accessible role="group" aria-label={[title, reason, text].join(', ')} style={styles.texts}>
        <View style={styles.status}>
          <View style={[styles.dot, { backgroundColor: tone }]} />
          <T
            variant="smallMeta"
            color={tone}
            numberOfLines={1}
            style={[styles.statusText, live && styles.live]}
          >
            {withoutTime(text)}
          </T>
          <T style={styles.time}>{hhmm(hit.start)}</T>
        </View>
        <T numberOfLines={2} style={cardStyles.title}>
          {title}
        </T>
        <T variant="meta" muted numberOfLines={1}>
          {mainEvent ? `À ne pas manquer · ${reason}` : reason}
        </T>
      </View>
      <Button small icon="play" label={watchOnLabel(main.name)} onPress={() => onWatch(main)} />
      {othersLabel ? <Button small variant="text" label={othersLabel} onPress={onOtherChannels} /> : null}
    </View>
  );
}

/**
 * The rule is positioned over the top edge, so a main event's card keeps the same layout as the
 * others.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: space.s1, padding: 14 },
  rule: { position: 'absolute', top: 0, left: 0, right: 0, height: 3, backgroundColor: colors.accent },
  texts: { flexGrow: 1, gap: space.s1, marginBottom: 10 },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.s2, marginBottom: 2 },
  dot: { width: 7, height: 7, borderRadius: radius.pill },
  statusText: { flex: 1 },
  live: { fontWeight: '700' },
  time: { ...tabular, fontFamily: fonts.display, fontSize: 19 },
});
