/*
 * Draws the head of home: the greeting for the time and season, a summary of the feed, the buttons
 * and the season chip. It renders before the feed is read, when view is null, and fills in the
 * rest once the feed arrives.
 */
import { StyleSheet, View } from 'react-native';
import type { HomeFeed } from '@/core/home';
import { SurpriseButton } from '@/features/channels';
import { HeadActions } from '@/features/inbox';
import { greeting, homeSummary, useSeasonMoment } from '@/features/seasons';
import { duration, PageHead } from '@/ui';
import { countsOf } from './counts-of';
import { FadeIn } from './FadeIn';
import { SeasonChip } from './SeasonChip';

const RISE = 10;

export function HomeGreeting({ view, now }: { view: HomeFeed | null; now: number }) {
  const { text, emoji } = greeting(now, useSeasonMoment()?.theme ?? null);
  // A feed without a library gets no summary, and no surprise button below.
  const summary = view?.hasLibrary ? homeSummary(countsOf(view, now), now) : null;
  // Set only while the feed is awaited. Once it is read, a missing summary leaves sub undefined.
  const awaited = view ? undefined : '';

  return (
    <FadeIn durationMs={duration.reveal} rise={RISE}>
      <PageHead
        title={text}
        fullTitle
        titleEmoji={emoji}
        sub={summary ?? awaited}
        actions={
          <>
            {view?.hasLibrary && <SurpriseButton />}
            {!view && <View style={styles.awaitedButton} />}
            <HeadActions search={false} />
          </>
        }
      />
      <SeasonChip />
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  // The title takes the room that the buttons leave: without this, it would shrink as soon as home is read.
  awaitedButton: { width: 44 },
});
