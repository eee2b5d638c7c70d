export { holdsConnection } from '@/core/playback';
export { AppStateProvider } from './AppStateProvider';
export { ALERT_EXPLANATIONS, type AlertExplanation } from './alerts/alert-permission';
export { channelsForMatch, isWatching, MATCH_LOOKUP_LIMIT } from './alerts/open-alert';
export { useOpenAlert } from './alerts/useOpenAlert';
export { emitReward, notifyEventsChanged, onEventsChanged, onReward, type RewardEvent } from './app-buses';
export { type AppContext, useApp } from './app-context';
export { foreground } from './background/device-signals';
export {
  useForeground,
  useImportActivity,
  useOnline,
  usePlayerPresentation,
  usePlayerSelector,
  usePlayerState,
  useVodLanguagesVersion,
} from './followed-values';

export {
  channelDeepLink,
  DEEP_LINK_SCHEME,
  parseDeepLink,
  pathOfLink,
  routeForTarget,
} from './navigation/deep-links';
export { door } from './navigation/door';
export { OpenMoreContext, useOpenMore } from './navigation/open-more';
export { place } from './navigation/place';
export { ALL_FILMS_ROUTE, followHandler, navigate, openMatch } from './navigation/routes';
export {
  contentInsets,
  DOCK,
  dockBottom,
  NOW_PLAYING,
  type NowPlayingControl,
  navMode,
  nowPlayingControls,
  nowPlayingFrame,
} from './navigation/shell-geometry';
export { redirectSystemPath } from './navigation/system-links';
export { NAV, type NavEntry, TABS, type Tab, tabOf } from './navigation/tabs';
export { useLinkParams } from './navigation/useLinkParams';

export type { Page, PageWindow } from './paging/paged-list';
export { type PagedData, usePagedList } from './paging/usePagedList';
export { type ZapPreviewEvent, zapPreviewBus } from './playback/zap-preview';
export { zapServiceFor } from './playback/zap-service-for';
export { useOnReturn, useReturnCount } from './returns';
export { ScreenScope, useIsCovered } from './ScreenScope';
export { createBus } from './stores/bus';
export { selectedSnapshot } from './stores/selected-snapshot';
export { createValueStore, type FollowedStore } from './stores/value-store';

export { syncFor } from './sync-for';
export { useAdultUnlocked } from './useAdultUnlocked';
export { useFailureReport } from './useFailureReport';
export { useLogger } from './useLogger';
export { useNow } from './useNow';
export { useSavedText } from './useSavedText';
export { type ScreenData, useScreenData } from './useScreenData';
export { useStoredEventsSettings } from './useStoredEventsSettings';
export { useUnfolded } from './useUnfolded';
