export { personSummary } from './credits/people';
export { MovieDetail } from './film/MovieDetail';
export { SeriesDetail } from './series/SeriesDetail';
