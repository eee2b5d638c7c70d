export { useNews, useNewsAvailable } from './useFeed';
