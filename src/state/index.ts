export { holdsConnection } from '@/core/playback';
export { AppStateProvider } from './AppStateProvider';
export { type AppContext, useApp } from './app-context';
export { foreground } from './background/device-signals';
export {
  useImportActivity,
  useOnline,
  usePlayerPresentation,
  usePlayerSelector,
  usePlayerState,
  useVodLanguagesVersion,
} from './followed-values';
export { type ImportActivity, type ImportJob, overallProgress } from './import-tracker';
export {
  channelDeepLink,
  DEEP_LINK_SCHEME,
  type DeepLinkTarget,
  parseDeepLink,
  pathOfLink,
  redirectDeepLink,
  routeForTarget,
} from './navigation/deep-links';
export { door } from './navigation/door';
export { OpenMoreContext, useOpenMore } from './navigation/open-more';
export {
  contentInsets,
  DOCK,
  dockBottom,
  type NavMode,
  NOW_PLAYING,
  type NowPlayingControl,
  navMode,
  nowPlayingControls,
  nowPlayingFrame,
} from './navigation/shell-geometry';
export { redirectSystemPath } from './navigation/system-links';
export { NAV, type NavEntry, TABS, type Tab, tabOf } from './navigation/tabs';
export { loadedSize, pageKey } from './paging/page-rules';
export { type PagedData, usePagedList } from './paging/usePagedList';
export { type ZapPreviewEvent, zapPreviewBus } from './playback/zap-preview';
export { zapServiceFor } from './playback/zap-service-for';
export { ScreenScope, useIsCovered } from './ScreenScope';
export { type Bus, createBus } from './stores/bus';
export { selectedSnapshot } from './stores/selected-snapshot';
export { trailingThrottle } from './stores/trailing-throttle';
export type { FollowedStore } from './stores/value-store';
export { createVersionStore, type VersionStore } from './stores/version-store';
export type { VisibleItem } from './stores/visible-reporter';
export { useNow } from './useNow';
export { type ScreenData, useScreenData } from './useScreenData';
