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
  reportConnectionUse();
  return stopAll([
    player.subscribe(reportConnectionUse),
    downloads.subscribe(reportConnectionUse),
    () => importer.setPlaybackActive(false),
    follow(foreground, (isActive) => importer.setAppActive(isActive)),
    importer.onVodAudio(onVodAudio),
  ]);
};
