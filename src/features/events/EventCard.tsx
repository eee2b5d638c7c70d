/*
 * Draws an event as a picture card, used both in the home rail and in the full list. The picture,
 * a dark gradient, then the pills and texts are stacked in that order, so the words stay readable
 * on any image. The caller passes the time, which lets every card of a list word its date from the
 * same moment.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { RankedEvent } from '@/core/cloud';
import { Card } from '@/features/news';
import { colors, FallbackPicture, gradient, Icon, stage, Text } from '@/ui';
import { EventPills } from './EventPills';
import { distanceLabel, eventDateLabel, followedText, KIND_ICONS, kindLabel } from './event-copy';

/**
 * Shared measures: the rail uses the width, the list's grid both widths, and the loading
 * placeholders the height. The card takes its own height from here, so placeholders and cards
 * match and the list doesn't jump when events arrive.
 */
export const EVENT_CARD = { width: 280, maxWidth: 520, height: 210 };

// Nearly as dark behind the title as at the bottom, or a busy picture would show through it.
const SHADE = gradient(
  'linear-gradient(to bottom, rgba(0, 0, 0, 0) 30%, rgba(0, 0, 0, 0.62) 66%, rgba(0, 0, 0, 0.82) 100%)',
);

export function EventCard({ item, now }: { item: RankedEvent; now: number }) {
  const { event, distanceKm, followed } = item;
  const date = eventDateLabel(event.startsAt, now);
  const place = `${event.venue.name} · ${distanceLabel(distanceKm)}`;
  // Read out as one sentence for the whole card. An event that matches no envie has no first part,
  // and filter(Boolean) drops it so that no stray comma is left: "Concert, title, Demain · 20 h,
  // venue · tout près".
  const label = [followed && followedText(followed), kindLabel(event.kind), event.title, date, place];

  // Later siblings are painted over earlier ones, so the gradient has to stay between the picture
  // and the texts.
  return (
    <Card
      role="button"
      label={label.filter(Boolean).join(', ')}
      onPress={() => openEvent(event.id)}
      style={styles.card}
    >
      <View style={styles.backdrop}>
        <FallbackPicture uri={event.image ?? null}>
          <Icon name={KIND_ICONS[event.kind]} size={44} color={colors.muted} />
        </FallbackPicture>
      </View>
      <View style={[StyleSheet.absoluteFill, SHADE]} />
      <EventPills item={item} onPicture />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.title}>
          {event.title}
        </Text>
        <Text numberOfLines={1} style={styles.date}>
          {date}
        </Text>
        <Text numberOfLines={1} style={styles.place}>
          {place}
        </Text>
      </View>
    </Card>
  );
}

/** Not `push`, with which a double tap would open the page twice. */
function openEvent(id: string): void {
  router.navigate({ pathname: '/evenements/[id]', params: { id } });
}

/**
 * The two picture layers are positioned absolutely and take no room, so space-between has just the
 * pills and the texts to place, at the top and the bottom. The backdrop's bottom padding of 58
 * leaves 152 of the card's 210 for centring.
 */
const styles = StyleSheet.create({
  card: {
    justifyContent: 'space-between',
    height: EVENT_CARD.height,
    padding: 14,
    backgroundColor: colors.raised,
  },
  // The padding lifts the icon clear of a title on two lines.
  backdrop: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', paddingBottom: 58 },
  texts: { gap: 3 },
  title: { fontSize: 17, lineHeight: 22, fontWeight: '700', color: stage.white },
  date: { fontSize: 13.5, fontWeight: '600', color: stage.fg },
  place: { fontSize: 12.5, color: '#F3F5F8CC' },
});
