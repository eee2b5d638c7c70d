/*
 * Draws the small labels shared by the event card and the event page: one for the kind, and a
 * second when the event matches something the user follows.
 */
import { StyleSheet, View } from 'react-native';
import type { RankedEvent } from '@/core/cloud';
import { colors, Icon, radius, space, stage, Text } from '@/ui';
import { followedText, KIND_ICONS, kindLabel } from './event-copy';

/** The event's kind, and the envie that it matches. */
export function EventPills({
  item: { event, followed },
  onPicture = false,
}: {
  item: RankedEvent;
  /**
   * Set by the card, where the pill lies on an image and takes the scrim colour. On a plain page
   * the default gives it a softer fill.
   */
  onPicture?: boolean;
}) {
  return (
    <View style={styles.pills}>
      <View style={[styles.pill, { backgroundColor: onPicture ? colors.scrim : colors.fgSoft }]}>
        <Icon name={KIND_ICONS[event.kind]} size={14} color={stage.white} />
        <Text style={styles.label}>{kindLabel(event.kind)}</Text>
      </View>
      {followed ? (
        <View style={[styles.pill, styles.followed]}>
          <Text numberOfLines={1} style={[styles.label, styles.followedLabel]}>
            {followedText(followed)}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The kind pill keeps its width while the followed pill and its text may shrink, so a long envie
 * is cut to one line instead of pushing past the card's edge. followedLabel comes after label in
 * the style array, which is how its colour replaces the white.
 */
const styles = StyleSheet.create({
  pills: { flexDirection: 'row', gap: space.s2 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 26,
    paddingHorizontal: 10,
    borderRadius: radius.pill,
  },
  label: { fontSize: 12, fontWeight: '600', color: stage.white },
  followed: { flexShrink: 1, backgroundColor: colors.accent },
  followedLabel: { flexShrink: 1, color: colors.onAccent },
});
