/*
 * Puts a short selection of nearby events on the home page. Without a place it invites the user to
 * choose a city, and both the invitation and the rail's link lead to the full events page, where
 * the place picker is.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { MINUTE_MS } from '@/core/base';
import { homePicks } from '@/core/cloud';
import { cardStyles, ownKeys } from '@/features/news';
import { useNow } from '@/state';
import { Button, RailSection, SectionHeader, SeeMore, space, T, useScreenLayout, useSectionGap } from '@/ui';
import { EVENT_CARD, EventCard } from './EventCard';
import { areaLabel, EVENTS_TITLE } from './event-copy';
import { useEvents } from './useEvents';

export function EventsHome() {
  const { state } = useEvents();
  // Called before the early returns to keep the order of hooks fixed. The minute tick also renews
  // the selection and the date labels while the home page stays open.
  const now = useNow(MINUTE_MS);
  if (state.status === 'no-place') return <Invitation />;
  // Loading and failure both leave the home page without this section. The events page is where
  // they get placeholders and a retry button.
  if (state.status !== 'ready') return null;

  // Chosen from the ranked list with the current time, so the rail can hold fewer events than the
  // events page.
  const picks = homePicks(state.result.ranked, now);
  return (
    <RailSection
      title={EVENTS_TITLE}
      why={areaLabel(state.result)}
      more={<SeeMore label="Tous les évènements" onPress={openEvents} />}
      data={picks}
      itemWidth={EVENT_CARD.width}
      keyExtractor={ownKeys(picks, ({ event }) => event.id)}
      renderItem={({ item }) => <EventCard item={item} now={now} />}
    />
  );
}

/**
 * Has no picker of its own: the button opens the events page, which shows the picker by itself as
 * long as no place is set.
 */
function Invitation() {
  const { pad } = useScreenLayout();
  const marginTop = useSectionGap();
  return (
    <View style={{ marginTop }}>
      <SectionHeader title={EVENTS_TITLE} why="concerts, catch, humour, festivals" />
      <View style={[cardStyles.surface, styles.box, { marginHorizontal: pad }]}>
        <T muted>Choisissez votre ville pour voir les grands évènements à venir autour de vous.</T>
        <Button small icon="compass" label="Choisir ma ville" onPress={openEvents} />
      </View>
    </View>
  );
}

function openEvents(): void {
  router.navigate('/evenements');
}

const styles = StyleSheet.create({
  box: { alignItems: 'flex-start', gap: space.s3, padding: space.s4 },
});
