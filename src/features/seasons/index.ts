export { emptyEmoji, greeting, type HomeCounts, homeSummary } from './friendly-copy';
export { SeasonLayer } from './SeasonLayer';
export { useSeasonMoment } from './season-store';
