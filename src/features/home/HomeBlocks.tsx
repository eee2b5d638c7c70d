/*
 * Lays out the home page from a feed: the hero, the category shelf, the ordered blocks, then the
 * events. The first render draws only the top blocks, and a deferred one adds the rest. When the
 * adult lock closes, the page stays mounted but drops the hero and the modules that aren't known
 * to be harmless.
 */
import { useDeferredValue } from 'react';
import { View } from 'react-native';
import type { HomeFeed, HomeModule } from '@/core/home';
import { AssistantEntry, MoodHomeCard } from '@/features/assistant';
import { EventsHome } from '@/features/events';
import { space } from '@/ui';
import { CategoryShelf } from './films/CategoryShelf';
import { HomeHero } from './films/HomeHero';
import type { Shelf } from './films/useShelf';
import { ServicesRow } from './greeting/ServicesRow';
import { HomeSection } from './HomeSection';
import { NothingToOffer } from './HomeStates';
import { homeBlocks } from './home-rules';

const FIRST_BLOCKS = 2;
/**
 * The kinds that stay on the page while the feed is withheld. A kind missing from this list is
 * hidden then.
 */
const NEVER_ADULT: readonly HomeModule['kind'][] = ['news', 'sports', 'onAirForYou', 'filmTonight'];

type HomeBlocksProps = {
  feed: HomeFeed;
  /** The adult lock has closed since the feed was read. */
  isWithheld: boolean;
  shelf: Shelf;
  isEvening: boolean;
};

/** The page of a user who has a library. */
export function HomeBlocks({ feed, isWithheld, shelf, isEvening }: HomeBlocksProps) {
  const { modules, resumeChannel } = feed;
  // The top of the page is shown without waiting for the dozen rails below it.
  const isWhole = useDeferredValue(true, false);
  // An undefined end keeps the whole list; before that, slice(0, 2) keeps two blocks.
  const blocks = homeBlocks(modules).slice(0, isWhole ? undefined : FIRST_BLOCKS);

  return (
    <>
      {!isWithheld && <HomeHero modules={modules} />}
      <CategoryShelf {...shelf} />
      {blocks.map((block) => {
        const { key } = block;
        // A block without a module is one of the fixed ones: the ideas or the row of services.
        if (!block.module) return key === 'ideas' ? <Ideas key={key} /> : <ServicesRow key={key} />;
        if (isWithheld && !NEVER_ADULT.includes(block.module.kind)) return null;
        return <HomeSection key={key} module={block.module} isFirst={block.isFirst} isEvening={isEvening} />;
      })}
      {isWhole && <EventsHome />}
      {!isWithheld && modules.length === 0 && !resumeChannel && <NothingToOffer />}
    </>
  );
}

function Ideas() {
  return (
    <View style={{ marginTop: space.s1 }}>
      <AssistantEntry variant="card" />
      <MoodHomeCard />
    </View>
  );
}
