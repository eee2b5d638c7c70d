/*
 * Fills the news part of the home page: a rail of headlines, then the markets strip and a rail of
 * tech stories. Both rails work alike: they read a feed, pick stories from it, and open a pressed
 * card in an article reader of their own, rendered just after the rail.
 */
import { router } from 'expo-router';
import { MINUTE_MS } from '@/core/base';
import { headlinesOf, type NewsStory, techOfTheDay } from '@/core/cloud';
import { ownKeys } from '@/features/news/list/own-keys';
import { articleOfStory } from '@/features/news/reader/article';
import { useArticleReader } from '@/features/news/reader/useArticleReader';
import { StoryCard } from '@/features/news/stories/StoryCard';
import { useNews, useVerticals } from '@/features/news/useFeed';
import { TechCard } from '@/features/news/verticals/TechCard';
import { useNow } from '@/state';
import { RailSection, SeeMore } from '@/ui';
import { MarketsStrip } from './MarketsStrip';

const CARD_WIDTH = 300;

/** `initial` is shown until the news feed has stories of its own. */
export function NewsHome({ initial }: { initial: readonly NewsStory[] }) {
  const { feed } = useNews();
  const { open, reader } = useArticleReader();
  const now = useNow();
  // A missing feed and one with an empty list both keep `initial`, so the rail doesn't go blank
  // while news loads. `initial` is shown as it comes, without passing through `headlinesOf`.
  const stories = feed?.stories.length ? headlinesOf(feed.stories) : initial;

  return (
    <>
      <RailSection
        title="À la une"
        why={
          stories.some(({ breaking }) => breaking)
            ? 'en direct maintenant'
            : 'l’essentiel de l’actu, en français'
        }
        more={<SeeMore onPress={() => router.navigate('/actus?tab=une')} />}
        data={stories}
        itemWidth={CARD_WIDTH}
        keyExtractor={ownKeys(stories, ({ key }) => key)}
        renderItem={({ item }) => (
          <StoryCard
            compact
            story={item}
            now={now}
            onOpen={(story) => open(articleOfStory(story, 'Actus'))}
          />
        )}
      />
      {reader}
      <VerticalsHome />
    </>
  );
}

/**
 * These parts call their own hooks, so new quotes or tech stories re-render them and leave the
 * headlines alone.
 */
function VerticalsHome() {
  return (
    <>
      <MarketsStrip />
      <TechOfTheDay />
    </>
  );
}

function TechOfTheDay() {
  const { feed } = useVerticals();
  const { open, reader } = useArticleReader();
  const now = useNow(MINUTE_MS);
  // The feed may not be there yet; an empty list then goes through the same selection.
  const stories = techOfTheDay(feed?.tech ?? []);

  return (
    <>
      <RailSection
        title="Tech du jour"
        why="les sorties et annonces, en images"
        more={<SeeMore onPress={() => router.navigate('/actus?tab=tech')} />}
        data={stories}
        itemWidth={CARD_WIDTH}
        keyExtractor={ownKeys(stories, ({ key }) => key)}
        renderItem={({ item }) => (
          <TechCard compact story={item} now={now} onOpen={(story) => open(articleOfStory(story, 'Tech'))} />
        )}
      />
      {reader}
    </>
  );
}
