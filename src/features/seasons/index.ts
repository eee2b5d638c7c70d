export { emptyEmoji, greeting, type HomeCounts, homeSummary } from './greeting-copy';
export { SeasonLayer } from './SeasonLayer';
export { useSeasonMoment } from './season-store';
