/*
 * Opens a video's watch page through the system, and passes a failed opening to the failure
 * report.
 */
import { Linking } from 'react-native';
import { useFailureReport } from '@/state';
import { Button } from '@/ui';

const WATCH_PAGE = 'https://www.youtube.com/watch';

export function TrailerButton({ videoId }: { videoId: string }) {
  const report = useFailureReport();
  // The id is encoded so that it stays one query value.
  const open = () =>
    Linking.openURL(`${WATCH_PAGE}?v=${encodeURIComponent(videoId)}`).catch(
      report('trailer_not_opened', 'La bande-annonce n’a pas pu s’ouvrir.'),
    );
  return <Button variant="line" icon="play" label="Bande-annonce" onPress={open} />;
}
