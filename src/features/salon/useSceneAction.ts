import { router } from 'expo-router';
import { useArticleReader } from '@/features/news';
import { goBack } from '@/features/page';
import { useApp, useFailureReport } from '@/state';
import { haptic, useToast } from '@/ui';
import { sourceName } from './salon-lines';
import type { Scene } from './useSalonScenes';

const CHANNEL_GONE = 'Ce contenu n’est plus disponible';

export function leaveSalon(): void {
  goBack('/');
}

/** What a tap on a scene does. Pages take the salon's place, so that going back doesn't return to it. */
export function useSceneAction() {
  const { services, playChannel } = useApp();
  const { open, reader } = useArticleReader();
  const report = useFailureReport();
  const toast = useToast();

  // A scene knows too little of its channel: zapping needs its category.
  async function watch(channelId: string): Promise<void> {
    const channel = await services.library.channel(channelId);
    if (!channel) return toast(CHANNEL_GONE, 'error');
    await playChannel(channel).catch(report('salon_play_failed'));
  }

  function act(scene: Scene): void {
    haptic('select');
    switch (scene.kind) {
      case 'channel':
        leaveSalon();
        watch(scene.channel.id).catch(report('salon_channel_not_read', CHANNEL_GONE));
        break;
      case 'match':
        router.replace('/scores');
        break;
      case 'news':
        open({ url: scene.story.url, source: sourceName(scene.story), title: scene.story.title });
        break;
      case 'film': {
        const { kind, id } = scene.poster;
        router.replace({ pathname: kind === 'movie' ? '/movie/[id]' : '/serie/[id]', params: { id } });
      }
    }
  }

  return { act, reader };
}
