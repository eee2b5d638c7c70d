/*
 * Builds the rows of the tech, deals and markets tabs. verticalRows settles which tab is shown and
 * whether the shared feed has arrived, then passes the loaded data to the tech or deals builder.
 * Both turn items into grid cards, open them in the reader and close with an attribution note, or
 * return one explanatory block when there is nothing to list.
 */
import type { UiLanguage } from '@/core/base';
import type { Deal, TechStory, VerticalsFeed } from '@/core/cloud';
import {
  blockRow,
  cardRows,
  groupRows,
  type ListRow,
  noteRow,
  placeholderRows,
} from '@/features/news/list/list-rows';
import { RetryRow, SERVICE_SILENT } from '@/features/news/list/RetryRow';
import { MarketsBoard } from '@/features/news/markets/MarketsBoard';
import { articleOfStory } from '@/features/news/reader/article';
import { emptyRows, type TabContext } from '@/features/news/stories/news-rows';
import type { VerticalTabId } from '@/features/news/tabs';
import type { FollowedFeed } from '@/features/news/useFeed';
import { DealCard } from './DealCard';
import { TechCard } from './TechCard';
import { dealsAttribution, TECH_ATTRIBUTION } from './verticals-copy';

type VerticalContext = TabContext & { language: UiLanguage };

const PLACEHOLDER_HEIGHT = 220;

export function verticalRows(
  tab: VerticalTabId,
  { feed, refresh }: FollowedFeed<VerticalsFeed>,
  context: VerticalContext,
): ListRow[] {
  // Comes before the feed checks because the markets board takes nothing from this feed, so it
  // shows even while the feed is loading or has failed.
  if (tab === 'bourse') return [blockRow('markets', <MarketsBoard />)];
  if (feed === undefined) return placeholderRows(context.grid, PLACEHOLDER_HEIGHT);
  // Null means that loading failed. The retry row stands alone here, without placeholders below
  // it.
  if (feed === null) return [blockRow('retry', <RetryRow text={SERVICE_SILENT} onRetry={refresh} />)];
  // With "bourse" handled above, anything other than "tech" is "bons-plans". Deals get the whole
  // feed because they also need its currency.
  return tab === 'tech' ? techRows(feed.tech, context) : dealRows(feed, context);
}

function techRows(stories: readonly TechStory[], { grid, now, open }: TabContext): ListRow[] {
  if (stories.length === 0)
    return emptyRows(
      'Pas de nouveauté tech',
      'Les sites suivis n’ont rien publié récemment. Tirez vers le bas pour actualiser.',
    );
  const onOpen = (story: TechStory) => open(articleOfStory(story, 'Tech'));
  // Called once with true and once with false, so each story lands in exactly one of the two
  // groups and keeps its feed order there.
  const rowsOf = (areLaunches: boolean) =>
    cardRows(grid, {
      type: 'tech',
      items: stories.filter(({ launch }) => launch === areLaunches),
      keyOf: ({ key }) => key,
      render: (story) => <TechCard story={story} now={now} onOpen={onOpen} />,
    });
  return [
    ...groupRows('Lancements et annonces', rowsOf(true)),
    ...groupRows('Toute l’actu tech', rowsOf(false)),
    noteRow(TECH_ATTRIBUTION),
  ];
}

function dealRows(
  { deals, currency }: VerticalsFeed,
  { grid, now, open, language }: VerticalContext,
): ListRow[] {
  if (deals.length === 0)
    return emptyRows(
      'Aucun bon plan pour l’instant',
      'Rien de chaud chez les sources de votre région ces dernières heures.',
    );
  // The reader gets the name of the source that reported the deal, not the merchant.
  const onOpen = ({ url, source, title }: Deal) => open({ url, source: source.name, title });
  const cards = cardRows(grid, {
    type: 'deal',
    items: deals,
    keyOf: ({ key }) => key,
    render: (deal) => (
      <DealCard deal={deal} currency={currency} language={language} now={now} onOpen={onOpen} />
    ),
  });
  // The attribution names the sources of the deals listed, so it follows the feed's content.
  return [...cards, noteRow(dealsAttribution(deals))];
}
