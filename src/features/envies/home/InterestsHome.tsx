/*
 * Builds the envies part of the home page from a ready-made view: an invitation when the user has
 * named none, otherwise a rail of programmes followed by a rail of films. The hits are filtered
 * against the current time at each render, and whether any remain decides which rail carries the
 * main title and the link to the envies page.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { InterestsView } from '@/core/interests';
import { EMPTY_COPY, filmsWhy, HOME_TITLE } from '@/features/envies/envies-copy';
import { PosterRail } from '@/features/posters';
import { useNow } from '@/state';
import { Button, colors, Icon, Panel, SeeMore, space, T, useScreenLayout, useSectionGap } from '@/ui';
import { HitRail } from './HitRail';

/** What the guide and the catalogue hold for the user's envies, or an invitation to name some. */
export function InterestsHome({ view }: { view: InterestsView }) {
  // Read before the early return, because hooks must run in the same order on every render.
  const now = useNow();
  const { hasInterests, live, soon, films } = view;
  if (!hasInterests) return <Invitation />;

  // Live programmes come before upcoming ones. A hit needs at least one channel, since the cards
  // play from that list, and it drops out at the very moment it ends: with an end of 1000 it shows
  // at 999 and is gone at 1000.
  const hits = [...live, ...soon].filter(({ channels, end }) => channels.length > 0 && now < end);
  // Without hits, the film rail takes over the home title and the link, so the section keeps its
  // heading and its way to the envies page.
  const hasHits = hits.length > 0;
  const link = <SeeMore label="Mes envies" onPress={openEnvies} />;

  return (
    <>
      <HitRail hits={hits} now={now} more={link} />
      <PosterRail
        title={hasHits ? 'Films pour vos envies' : HOME_TITLE}
        why={filmsWhy(films) ?? undefined}
        items={films.map(({ poster, reason }) => ({ ...poster, meta: reason }))}
        more={hasHits ? undefined : link}
      />
    </>
  );
}

function Invitation() {
  const { pad } = useScreenLayout();
  return (
    <View style={{ marginTop: useSectionGap(), marginHorizontal: pad }}>
      <Panel>
        <View style={styles.head}>
          <Icon name="heart" size={22} color={colors.accent} />
          <T variant="sectionTitle" role="heading" style={styles.title}>
            {EMPTY_COPY.title}
          </T>
        </View>
        <T muted>{EMPTY_COPY.text}</T>
        <Button small label={EMPTY_COPY.homeAction} onPress={openEnvies} style={styles.action} />
      </Panel>
    </View>
  );
}

function openEnvies(): void {
  router.navigate('/envies');
}

/**
 * The title takes the rest of the row beside the heart, so a long one wraps instead of
 * overflowing.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  title: { flex: 1 },
  action: { alignSelf: 'flex-start' },
});
