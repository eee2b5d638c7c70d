/**
 * The members of `IvroServices` that aren't built yet. They are absent from the record, never stood in
 * for. Where running code already calls one when it is there, its type says what is asked of it; when
 * a service lands, its line moves to `IvroServices` with the real class.
 */
export type PlannedServices = {
  cloudAi: unknown;
  cloudSearch: unknown;
  assistant: unknown;
  inbox: unknown;
  liveAlerts: unknown;
  personalAlerts: unknown;
  verticals: unknown;
  dealAlerts: unknown;
  markets: unknown;
  frenchText: unknown;
  rewards: unknown;
  shortcuts: unknown;
  wrapped: unknown;
  downloads: unknown;
  home: unknown;
  vod: unknown;
  mood: unknown;
  interests: unknown;
  alerts: unknown;
  search: unknown;
  sourceHealth: unknown;
  sports: unknown;
  news: unknown;
  regions: unknown;
  newsAlerts: unknown;
  events: unknown;
  matchFollow: unknown;
};
