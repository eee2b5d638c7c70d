import type { Market } from './markets-feed';

/** The only markets that a watchlist may hold. */
export const MARKET_CATALOG: readonly Market[] = [
  { symbol: 'CAC40', name: 'CAC 40', kind: 'index' },
  { symbol: 'ESTX50', name: 'Euro Stoxx 50', kind: 'index' },
  { symbol: 'SPX', name: 'S&P 500', kind: 'index' },
  { symbol: 'NDX', name: 'Nasdaq 100', kind: 'index' },
  { symbol: 'DJI', name: 'Dow Jones', kind: 'index' },
  { symbol: 'N225', name: 'Nikkei 225', kind: 'index' },
  { symbol: 'AAPL', name: 'Apple', kind: 'stock' },
  { symbol: 'NVDA', name: 'Nvidia', kind: 'stock' },
  { symbol: 'MSFT', name: 'Microsoft', kind: 'stock' },
  { symbol: 'GOOGL', name: 'Alphabet (Google)', kind: 'stock' },
  { symbol: 'AMZN', name: 'Amazon', kind: 'stock' },
  { symbol: 'META', name: 'Meta', kind: 'stock' },
  { symbol: 'TSLA', name: 'Tesla', kind: 'stock' },
  { symbol: 'SAP', name: 'SAP', kind: 'stock' },
  { symbol: 'ASML', name: 'ASML', kind: 'stock' },
  { symbol: 'BTC', name: 'Bitcoin', kind: 'crypto' },
  { symbol: 'ETH', name: 'Ethereum', kind: 'crypto' },
  { symbol: 'EURUSD', name: 'Euro / Dollar', kind: 'fx' },
];
