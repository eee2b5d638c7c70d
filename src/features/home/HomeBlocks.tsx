import { View } from 'react-native';
import type { HomeFeed } from '@/core/home';
import { AssistantEntry, MoodHomeCard } from '@/features/assistant';
import { EventsHome } from '@/features/events';
import { MatchEveningHome } from '@/features/matches';
import { space } from '@/ui';
import { CategoryShelf } from './films/CategoryShelf';
import { HomeHero } from './films/HomeHero';
import { ServicesRow } from './greeting/ServicesRow';
import { HomeSection } from './HomeSection';
import { NothingToOffer } from './HomeStates';
import { homeBlocks } from './home-rules';

/** The page of a user who has a library. */
export function HomeBlocks({ feed, isEvening }: { feed: HomeFeed; isEvening: boolean }) {
  const { modules, resumeChannel } = feed;
  return (
    <>
      <MatchEveningHome />
      <HomeHero modules={modules} />
      <CategoryShelf />
      {homeBlocks(modules).map((block) => {
        const { key } = block;
        if (!block.module) return key === 'ideas' ? <Ideas key={key} /> : <ServicesRow key={key} />;
        return <HomeSection key={key} module={block.module} isFirst={block.isFirst} isEvening={isEvening} />;
      })}
      <EventsHome />
      {modules.length === 0 && !resumeChannel && <NothingToOffer />}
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
