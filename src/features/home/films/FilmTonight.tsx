/*
 * Offers films for a viewing time and a mood. The first choice is answered by the view that came
 * with the feed, and any other one by a request to the vod service. The two choices are the only
 * state; the heading, the films and the note follow from them.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FilmTonight as FilmTonightModule } from '@/core/home';
import { TONIGHT_BUDGETS, TONIGHT_MOODS, type TonightMoodId } from '@/core/vod';
import { useScreenData } from '@/state';
import {
  Button,
  Chip,
  ChipRow,
  fluid,
  PagedRail,
  SectionHeader,
  space,
  T,
  useScreenLayout,
  useSectionGap,
  useStable,
} from '@/ui';
import { FilmCard } from './FilmCard';
import { filmTonightCopy, filmTonightHeading } from './film-copy';

/** Films that fit a viewing time and a mood. The feed brings those of the first choice. */
export function FilmTonight({ initial }: { initial: FilmTonightModule }) {
  const { width, pad } = useScreenLayout();
  // The feed's value is taken only at mount. If a later feed brings other minutes, the chosen chip
  // stays, and the films are asked for because the choice no longer matches the feed's.
  const [minutes, setMinutes] = useState(initial.minutes);
  // Null means no mood: pressing the selected chip again brings it back to that.
  const [mood, setMood] = useState<TonightMoodId | null>(null);
  // Going back to the first choice makes this true again. With 90 minutes from the feed, picking a
  // mood and then removing it shows the feed's films once more.
  const isInitial = minutes === initial.minutes && mood === null;
  // The loader gives null for the first choice, so no films are requested until the user changes
  // something.
  const { data, error, loading, isStale, reload } = useScreenData(
    async ({ vod }) => (isInitial ? null : vod.tonightFilms({ minutes, mood })),
    [isInitial, minutes, mood],
    { keepWhenLocked: true },
  );
  const answer = useStable(data);
  // Until a first answer arrives, the feed's films stay in view rather than an empty space. The
  // first choice ignores any answer left from another one.
  const view = (!isInitial && answer) || initial.view;
  // The copy also depends on whether there are no films, as the rail isn't drawn then and the note
  // may stand alone.
  const note = filmTonightCopy(view.note, view.picks.length === 0);
  // One width serves both the rail's paging and the cards in it.
  const cardWidth = fluid.posterWidth(width);

  return (
    <View style={{ marginTop: useSectionGap() }}>
      <SectionHeader {...filmTonightHeading(minutes)} />
      <View style={styles.body}>
        {(view.budgets || minutes !== null) && (
          <ChipRow pad={pad}>
            {TONIGHT_BUDGETS.map((budget) => (
              <Chip
                key={budget}
                label={`${budget} min`}
                selected={budget === minutes}
                onPress={() => setMinutes(budget)}
              />
            ))}
            <Chip label="Tout" selected={minutes === null} onPress={() => setMinutes(null)} />
          </ChipRow>
        )}
        <ChipRow pad={pad}>
          {TONIGHT_MOODS.map(({ id, label }) => (
            <Chip
              key={id}
              label={label}
              selected={id === mood}
              onPress={() => setMood(id === mood ? null : id)}
            />
          ))}
        </ChipRow>
        {error && !isInitial ? (
          <View style={[styles.failure, { paddingHorizontal: pad }]}>
            <T variant="meta" muted>
              La sélection n’a pas pu être composée.
            </T>
            <Button small variant="text" label="Réessayer" onPress={reload} />
          </View>
        ) : (
          <View style={!isInitial && loading && isStale && styles.waiting}>
            {note ? (
              <T variant="meta" muted style={[styles.note, { paddingHorizontal: pad }]}>
                {note}
              </T>
            ) : null}
            {view.picks.length > 0 && (
              <PagedRail
                label="J’ai du temps"
                data={view.picks}
                keyExtractor={({ poster }) => poster.id}
                itemWidth={cardWidth}
                gap={space.s4}
                padTop={6}
                renderItem={({ item }) => (
                  <FilmCard poster={item.poster} reason={item.reason} width={cardWidth} />
                )}
              />
            )}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * `waiting` dims the films of the former choice while those of the new one load.
 */
const styles = StyleSheet.create({
  body: { gap: space.s2 },
  failure: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s1 },
  note: { marginVertical: space.s1 },
  waiting: { opacity: 0.5 },
});
