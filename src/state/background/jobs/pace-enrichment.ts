import { holdsConnection } from '@/core/playback';
import { follow, type Job, stopAll } from '@/state/background/job';

/** Many providers allow a single connection: examining files must not take it from the viewer. */
export const paceEnrichment: Job = ({
  services: { importer, downloads },
  player,
  foreground,
  onVodAudio,
}) => {
  const reportConnectionUse = () => {
    const isDownloading = downloads.getView().activeId !== null;
    importer.setPlaybackActive(holdsConnection(player.getState()) || isDownloading);
  };
  const reportNetwork = () => {
    // Between mobile data and Wi-Fi, a phone is offline for a moment: reads would fail.
    if (downloads.network !== 'offline') importer.setOnMobileData(downloads.network === 'cellular');
  };
  reportConnectionUse();
  reportNetwork();
  return stopAll([
    player.subscribe(reportConnectionUse),
    downloads.subscribe(reportConnectionUse),
    downloads.subscribe(reportNetwork),
    () => importer.setPlaybackActive(false),
    follow(foreground, (isActive) => importer.setAppActive(isActive)),
    importer.onVodAudio(onVodAudio),
  ]);
};
