/**
 * Lists the tabs of the news screen and derives their id types from the lists, so a new entry
 * widens its union by itself. The two lists separate the tabs by the feed function that builds
 * their rows.
 */
const NEWS_TABS = [
  { id: 'une', label: 'À la une' },
  { id: 'monde', label: 'Monde' },
  { id: 'sport', label: 'Sport' },
  { id: 'reseaux', label: 'Réseaux' },
  { id: 'alertes', label: 'Alertes' },
] as const;

const VERTICAL_TABS = [
  { id: 'tech', label: 'Tech' },
  { id: 'bons-plans', label: 'Bons plans' },
  { id: 'bourse', label: 'Bourse' },
] as const;

export type NewsTabId = (typeof NEWS_TABS)[number]['id'];
export type VerticalTabId = (typeof VERTICAL_TABS)[number]['id'];
export type TabId = NewsTabId | VerticalTabId;

/**
 * Accepts any string and narrows it to the vertical ids when it returns true.
 */
export function isVerticalTab(tab: string): tab is VerticalTabId {
  return VERTICAL_TABS.some(({ id }) => id === tab);
}

export function offeredTabs(hasDeals: boolean): { id: TabId; label: string }[] {
  // Keeps the order of the lists. Without deals, "bons-plans" is dropped and seven of the eight
  // tabs remain.
  return [...NEWS_TABS, ...VERTICAL_TABS].filter(({ id }) => hasDeals || id !== 'bons-plans');
}
