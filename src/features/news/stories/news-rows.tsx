/*
 * Turns the followed news feed and the chosen tab into the list rows of the news screen. newsRows
 * first settles the loading state, then hands a loaded feed to the builder for stories, social
 * posts or alerts, and ends with the attribution note. Each builder takes the same context of
 * grid, clock and open callback, and maps its own item type to what the reader opens. An empty
 * list becomes a single explanatory block instead of cards.
 */
import { StyleSheet, View } from 'react-native';
import { chunk } from '@/core/base';
import type { NewsFeed, NewsStory, SocialPost, WorldAlert } from '@/core/cloud';
import {
  blockRow,
  CARD_GAP,
  type CardGrid,
  cardRows,
  groupRows,
  type ListRow,
  noteRow,
  placeholderRows,
} from '@/features/news/list/list-rows';
import { RetryRow } from '@/features/news/list/RetryRow';
import { articleOfStory, type OpenArticle } from '@/features/news/reader/article';
import type { NewsTabId } from '@/features/news/tabs';
import type { FollowedFeed } from '@/features/news/useFeed';
import { StateBlock } from '@/ui';
import { AlertRow } from './AlertRow';
import { handlesLine, newsAttribution, storiesForTab } from './news-copy';
import { PostCard } from './PostCard';
import { StoryCard } from './StoryCard';

/** What every tab of the news screen renders its rows with. */
export type TabContext = { grid: CardGrid; now: number; open: OpenArticle };

const PLACEHOLDER_HEIGHT = 150;

export function newsRows(
  tab: NewsTabId,
  { feed, refresh }: FollowedFeed<NewsFeed>,
  context: TabContext,
): ListRow[] {
  // A loaded feed wins over everything else. Without one, undefined means still waiting and shows
  // placeholders alone, while null means that loading failed and adds the retry row.
  if (feed) return [...bodyRows(tab, feed, context), noteRow(newsAttribution(feed))];
  const placeholders = placeholderRows(context.grid, PLACEHOLDER_HEIGHT);
  if (feed === undefined) return placeholders;
  // First, since a phone would only show it after a scroll.
  const retry = <RetryRow text="Le service d’actualité ne répond pas pour l’instant." onRetry={refresh} />;
  return [blockRow('retry', retry), ...placeholders];
}

export function emptyRows(title: string, text: string): ListRow[] {
  return [blockRow('empty', <StateBlock icon="globe" title={title} text={text} />)];
}

function bodyRows(tab: NewsTabId, feed: NewsFeed, context: TabContext): ListRow[] {
  if (tab === 'reseaux') return networkRows(feed.social, context);
  if (tab === 'alertes') return alertRows(feed.alerts, context);
  // Only "une", "monde" and "sport" get this far, and those are the tabs storiesForTab can fill.
  return storyRows(storiesForTab(feed, tab), context);
}

function storyRows(stories: readonly NewsStory[], { grid, now, open }: TabContext): ListRow[] {
  // This return also protects the layout below, since storyCells would turn an empty list into one
  // cell without a story.
  if (stories.length === 0)
    return emptyRows(
      'Rien de neuf dans cette rubrique',
      'Les sources n’ont rien publié ici récemment. Tirez vers le bas pour actualiser.',
    );
  const onOpen = (story: NewsStory) => open(articleOfStory(story, 'Actus'));
  return cardRows(grid, {
    type: 'story',
    items: storyCells(stories, grid.columns),
    // A cell may hold two stories, so its key joins both of theirs, while keysOf lists them
    // separately. A story that moves to another cell therefore changes the keys of the cells
    // involved.
    keyOf: (cell) => cell.map(({ key }) => key).join(),
    keysOf: (cell) => cell.map(({ key }) => key),
    // The lead is recognised by identity with the first story, so the cells must carry the same
    // objects as the stories array. The second place is empty in single cells and when an odd
    // story is left over.
    render: ([first, second]) => (
      <View style={styles.cell}>
        {first && <StoryCard story={first} now={now} lead={first === stories[0]} onOpen={onOpen} />}
        {second && <StoryCard story={second} now={now} onOpen={onOpen} />}
      </View>
    ),
  });
}

/** One story per cell, except beside the lead, which is as tall as two. */
function storyCells(stories: readonly NewsStory[], columns: number): NewsStory[][] {
  // The lead takes one story and each of the other columns takes two, which makes 1 + 2 × (columns
  // − 1). With three columns that is 5: the cells are [0], [1, 2], [3, 4], then [5], [6] and so
  // on. With one column it is 1, so no pair is made and every cell holds one story.
  const firstRowEnd = 2 * columns - 1;
  return [
    stories.slice(0, 1),
    ...chunk(stories.slice(1, firstRowEnd), 2),
    ...chunk(stories.slice(firstRowEnd), 1),
  ];
}

function networkRows(posts: readonly SocialPost[], { grid, now, open }: TabContext): ListRow[] {
  if (posts.length === 0)
    return emptyRows(
      'Les réseaux sont silencieux',
      'Aucune publication récente des rédactions suivies. Tirez vers le bas pour actualiser.',
    );
  // A post has no headline, so its text serves as the title in the reader and its handle as the
  // source.
  const onOpen = ({ url, handle, text }: SocialPost) => open({ url, source: handle, title: text });
  const rowsOf = (items: SocialPost[]) =>
    cardRows(grid, {
      type: 'post',
      items,
      keyOf: ({ id }) => id,
      render: (post) => <PostCard post={post} now={now} onOpen={onOpen} />,
    });
  // Filtering keeps the feed's order within each network. The Bluesky list is used twice, for the
  // cards and for the line of handles passed with their group.
  const mastodon = posts.filter(({ network }) => network === 'mastodon');
  const bluesky = posts.filter(({ network }) => network === 'bluesky');
  return [
    ...groupRows('Ce que partage Mastodon', rowsOf(mastodon), 'Les articles les plus partagés aujourd’hui'),
    ...groupRows('Les rédactions sur Bluesky', rowsOf(bluesky), handlesLine(bluesky)),
    noteRow(
      'X (Twitter) et Reddit ne permettent plus de lire leurs publications gratuitement : Ivro ne les affiche pas.',
    ),
  ];
}

function alertRows(alerts: readonly WorldAlert[], { now, open }: TabContext): ListRow[] {
  if (alerts.length === 0)
    return emptyRows(
      'Aucune alerte dans le monde',
      'Pas de séisme majeur ni de catastrophe signalée par l’USGS ou le GDACS ces dernières heures.',
    );
  const onOpen = ({ url, source, title }: WorldAlert) => open({ url, source, title });
  // Alerts skip the card grid: each one is a row of its own whatever the number of columns. The
  // prefix marks the row key as an alert's.
  return alerts.map((alert) => ({
    key: `alert:${alert.id}`,
    type: 'alert',
    render: () => <AlertRow alert={alert} now={now} onOpen={onOpen} />,
  }));
}

const styles = StyleSheet.create({
  cell: { flexGrow: 1, gap: CARD_GAP },
});
