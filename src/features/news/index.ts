export { Actus } from './Actus';
export { NewsHome } from './home/NewsHome';
export { Card, cardStyles } from './list/Card';
export { CardList } from './list/CardList';
export { FeedHead } from './list/FeedHead';
export {
  blockRow,
  type CardGrid,
  cardRows,
  groupRows,
  type ListRow,
  Note,
  noteRow,
  placeholderRows,
  useCardGrid,
} from './list/list-rows';
export { ownKeys } from './list/own-keys';
export { useArticleReader } from './reader/useArticleReader';
export { NEWS_ALERTS_HINT } from './stories/news-copy';
export { TabChips } from './TabChips';
export { useRefreshWave } from './useRefreshWave';
