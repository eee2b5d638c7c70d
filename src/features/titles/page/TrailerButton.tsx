import { Linking } from 'react-native';
import { useLogger } from '@/state';
import { Button, useToast } from '@/ui';

const WATCH_PAGE = 'https://www.youtube.com/watch';

export function TrailerButton({ videoId }: { videoId: string }) {
  const toast = useToast();
  const logger = useLogger();
  const open = () =>
    Linking.openURL(`${WATCH_PAGE}?v=${encodeURIComponent(videoId)}`).catch((error: unknown) => {
      logger.warn('trailer_not_opened', { error });
      toast('La bande-annonce n’a pas pu s’ouvrir.', 'error');
    });
  return <Button variant="line" icon="play" label="Bande-annonce" onPress={open} />;
}
