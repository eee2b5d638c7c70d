/*
 * Shows the page of one nearby event, found by id in the same ranked list that useEvents gives the
 * other event screens. While that list loads a spinner is shown, and an id that it doesn't hold
 * leads to a notice with a way back. For a wrestling event the page also searches the guide for
 * channels that show it, and adds them to the facts once they are known.
 */
import { router } from 'expo-router';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { orNull } from '@/core/base';
import { type NearbyEvent, type RankedEvent, televisedOn, venueText } from '@/core/cloud';
import { Note } from '@/features/news';
import { useLogger, useScreenData } from '@/state';
import {
  Button,
  colors,
  FallbackPicture,
  Icon,
  type IconName,
  PageHead,
  radius,
  Screen,
  StateBlock,
  space,
  T,
  useScreenLayout,
} from '@/ui';
import { EventActions } from './EventActions';
import { EventPills } from './EventPills';
import { clock, distanceLabel, EVENTS_TITLE, kindLabel, longDate, priceLabel } from './event-copy';
import { useEvents } from './useEvents';

const SEARCHED_PROGRAMS = 12;

export function EvenementDetail({ id }: { id: string }) {
  const { state } = useEvents();
  // Gives false before the list is ready and undefined when the id isn't in it, so both fail the
  // test below.
  const item = state.status === 'ready' && state.result.ranked.find(({ event }) => event.id === id);
  // Keyed by id, so moving to another event mounts a new page instead of carrying over the state
  // of the previous one.
  if (item) return <Detail key={id} item={item} />;
  // Kept apart from the notice below, which would otherwise flash up for a valid event while the
  // list is still on its way.
  if (state.status === 'loading')
    return (
      <ActivityIndicator aria-label="Chargement" size="large" color={colors.muted} style={styles.loading} />
    );

  return (
    <Screen>
      <StateBlock
        icon="compass"
        title="Cet évènement n’est plus listé"
        text="Il est peut-être passé, annulé ou hors de votre rayon."
        actions={<Button variant="line" label={EVENTS_TITLE} onPress={openList} />}
      />
    </Screen>
  );
}

function Detail({ item }: { item: RankedEvent }) {
  const { event, distanceKm } = item;
  const { pad } = useScreenLayout();
  const airings = useAirings(event);
  // Null when the price is unknown, which hides the row. A price of 0 becomes "Gratuit" and is
  // shown.
  const price = priceLabel(event.priceFrom);

  // Joining an empty list of performers gives an empty string, so the subtitle falls back to the
  // kind of event.
  return (
    <Screen>
      <PageHead
        fullTitle
        title={event.title}
        sub={event.performers.join(' · ') || kindLabel(event.kind)}
        leading={
          <Button
            small
            variant="text"
            icon="left"
            label={EVENTS_TITLE}
            hitSlop={8}
            onPress={openList}
            style={styles.back}
          />
        }
      />
      <View style={[styles.body, { marginHorizontal: pad }]}>
        <FallbackPicture uri={event.image ?? null} style={styles.picture} />
        <EventPills item={item} />
        <View style={styles.facts}>
          <Fact icon="clock" text={`${longDate(event.startsAt)} · ${clock(event.startsAt)}`} />
          <Fact icon="compass" text={`${venueText(event.venue)} · ${distanceLabel(distanceKm)}`} />
          {price && <Fact icon="badge" text={price} />}
          {airings.length > 0 && <Fact icon="tv" text={`Diffusé sur ${airings.join(', ')}`} />}
        </View>
        <EventActions event={event} />
        <Note text="Ivro ne vend aucun billet : la page officielle s’ouvre dans Ivro. Distance approximative, depuis votre ville." />
      </View>
    </Screen>
  );
}

/**
 * One line of the facts. The text takes the width left by the icon, so a long address or channel
 * list wraps inside the row.
 */
function Fact({ icon, text }: { icon: IconName; text: string }) {
  return (
    <View style={styles.fact}>
      <Icon name={icon} size={18} color={colors.muted} />
      <T style={styles.factText}>{text}</T>
    </View>
  );
}

/** The channels that show a wrestling event. */
function useAirings({ kind, title, startsAt }: NearbyEvent): string[] {
  // The event is taken apart into its fields so that the dependency list holds plain values: a
  // refreshed event object with the same title and start doesn't count as a change.
  const logger = useLogger();
  const { data } = useScreenData(
    async ({ library }) => {
      // Other kinds skip the guide search altogether, so their channel row stays hidden.
      if (kind !== 'catch') return [];
      // A failed search is logged and gives null, then counts as no programmes. The page loses its
      // channel row, not the rest of its content.
      const programs = await orNull(
        () => library.searchPrograms(title, SEARCHED_PROGRAMS),
        logger,
        'airings_failed',
      );
      // The title search ignores the time, so the start goes in here along with the title to
      // settle which of the programmes found show this event.
      return televisedOn({ title, startsAt }, programs ?? []);
    },
    [kind, title, startsAt, logger],
  );
  // Empty until the search has finished, so the row appears later instead of holding up the page.
  return data ?? [];
}

/** Back to the list as it was left, or to a new one in this page's place. */
function openList(): void {
  router.dismissTo('/evenements');
}

/**
 * The picture's height comes from its width and the ratio, so the text below doesn't move when the
 * image arrives: 720 wide gives 405 high.
 */
const styles = StyleSheet.create({
  loading: { flex: 1 },
  back: { alignSelf: 'flex-start', marginBottom: space.s2, marginLeft: -space.s2 },
  body: { gap: space.s4, maxWidth: 760 },
  picture: {
    position: 'relative',
    width: '100%',
    aspectRatio: 16 / 9,
    borderRadius: radius.lg,
    backgroundColor: colors.raised,
  },
  facts: { gap: 10 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.s3 },
  factText: { flex: 1 },
});
