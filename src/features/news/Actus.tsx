/*
 * Shows the news page: a header with tabs over one list, whose rows depend on the chosen tab.
 * `useTabs` settles the tab from links and taps, the feed hooks supply the data, and `rows` hands
 * it to the row builders with a shared context of grid, language, time and `open`. An article
 * opened from a row appears in `reader`, rendered beside the list.
 */
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { useRegionProfile } from '@/features/partners';
import { useNow } from '@/state';
import { Button, StateBlock } from '@/ui';
import { CardList } from './list/CardList';
import { FeedHead } from './list/FeedHead';
import { blockRow, type ListRow, useCardGrid } from './list/list-rows';
import { useArticleReader } from './reader/useArticleReader';
import { feedFreshness } from './stories/news-copy';
import { newsRows } from './stories/news-rows';
import { TabChips } from './TabChips';
import { isVerticalTab, offeredTabs, type TabId } from './tabs';
import { useNews, useNewsAvailable, useVerticals } from './useFeed';
import { useRefreshWave } from './useRefreshWave';
import { useUiLanguage } from './verticals/useUiLanguage';
import { verticalRows } from './verticals/vertical-rows';

const CARD_BASIS = 320;
const CARD_MAX_WIDTH = 620;

type ActusProps = {
  /** The tab that a link names. It is cleared once taken, so that the same link works again. */
  askedTab?: string;
  onTabTaken(): void;
};

export function Actus({ askedTab, onTabTaken }: ActusProps) {
  const { tabs, tab, select, links } = useTabs(askedTab, onTabTaken);
  const news = useNews();
  // Only an explicit false counts as unavailable; any other answer lets the page go on as if the
  // service were there.
  const isAvailable = useNewsAvailable() !== false;
  const verticals = useVerticals(isAvailable && isVerticalTab(tab));
  const { open, reader } = useArticleReader();
  const now = useNow();
  const context = { grid: useCardGrid(CARD_BASIS, CARD_MAX_WIDTH), language: useUiLanguage(), now, open };
  useRefreshWave(news.refreshing);

  function rows(): ListRow[] {
    // A feed already held stays readable when the service is unavailable; the setup block needs
    // both to be lacking.
    if (!isAvailable && !news.feed) return [blockRow('not-configured', <NotConfigured />)];
    if (!isVerticalTab(tab)) return newsRows(tab, news, context);
    return isAvailable ? verticalRows(tab, verticals, context) : [];
  }

  function pull() {
    void news.refresh();
    // The tech tab draws on the verticals feed, so its pull refreshes both.
    if (tab === 'tech') void verticals.refresh();
  }

  const header = (
    <>
      <FeedHead
        title="Actus"
        sub={news.feed ? feedFreshness(news.feed, now) : undefined}
        refresh={{ label: 'Actualiser les actus', onPress: news.refresh }}
      />
      <TabChips tabs={tabs} selected={tab} onSelect={select} />
    </>
  );

  return (
    <>
      {/* A link starts its tab from the top, wherever the last one was left. */}
      <CardList key={links} header={header} rows={rows()} refreshing={news.refreshing} onPull={pull} />
      {reader}
    </>
  );
}

function useTabs(askedTab: string | undefined, onTabTaken: () => void) {
  const tabs = offeredTabs(useRegionProfile().deals !== null);
  // An unknown tab, or one not offered in the region, falls back to "une".
  const offered = (wanted?: string): TabId => tabs.find(({ id }) => id === wanted)?.id ?? 'une';
  const [selected, select] = useState(offered(askedTab));
  // Holds the last link handled and a count of them. Starting without a link, "tech", then
  // undefined, then "tech" again takes `links` to 2, and each new count remounts the list at its
  // top.
  const [seen, setSeen] = useState({ askedTab, links: 0 });

  // State is set while rendering, so React starts over with the right tab before the old one is
  // shown. Updating `seen` makes the comparison false on the next pass, which ends the loop.
  if (askedTab !== seen.askedTab) {
    setSeen({ askedTab, links: seen.links + (askedTab ? 1 : 0) });
    if (askedTab) select(offered(askedTab));
  } else if (selected !== offered(selected)) select('une');

  // Calls the latest callback without making it a dependency, so the effect runs when the link
  // changes and not when the parent passes a new function.
  const take = useEffectEvent(onTabTaken);
  useEffect(() => {
    if (askedTab) take();
  }, [askedTab]);

  return { tabs, tab: selected, select, links: seen.links };
}

function NotConfigured() {
  return (
    <StateBlock
      icon="globe"
      title="Actus n’est pas encore réglé"
      text="Les actus passent par le service d’Ivro, sans rien envoyer sur vous ni sur vos sources. Indiquez son adresse dans Réglages › Intelligence pour les recevoir ici."
      actions={<Button variant="line" label="Réglages" onPress={() => router.navigate('/settings')} />}
    />
  );
}
