/*
 * Lays out the page of one channel, from its head down to its technical details. It reads the
 * channel and its variants once and hands them to the sections, which load the rest of their data
 * themselves. A single clock goes to the sections that depend on time, so they agree on what is on
 * air. Until the channel has loaded, only the back button shows.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useChannelInfo } from '@/features/channels/useChannelInfo';
import { BackButton } from '@/features/page';
import { useNow, useScreenData } from '@/state';
import { Button, Screen, StateBlock, space, useScreenLayout } from '@/ui';
import { ChannelHead } from './ChannelHead';
import { ChannelReplays } from './ChannelReplays';
import { ChannelSchedule } from './ChannelSchedule';
import { ChannelVersions } from './ChannelVersions';
import { TechnicalDetails } from './TechnicalDetails';

export function ChannelSheet({ id }: { id: string }) {
  const { pad } = useScreenLayout();
  const { channel, variants } = useChannelInfo(id);
  // The channel from useChannelInfo is null both while loading and for an unknown id, so this
  // second read tells them apart. It is undefined until the library answers, and only a true
  // result brings up the notice that the channel is gone.
  const isGone = useScreenData(async ({ library }) => (await library.channel(id)) === null, [id]).data;
  const now = useNow();

  return (
    <Screen testID="channel-sheet">
      <View style={styles.page}>
        <View style={[styles.back, { paddingHorizontal: pad }]}>
          <BackButton parent="/live" />
        </View>
        {isGone && (
          <StateBlock
            icon="empty"
            title="Ce contenu n’est plus disponible"
            text="Il a été retiré de vos sources lors de la dernière synchronisation."
            actions={<Button label="Voir le direct" onPress={() => router.replace('/live')} />}
          />
        )}
        {channel && !isGone && (
          <>
            <ChannelHead channel={channel} versionCount={variants.length} now={now} />
            <ChannelVersions channel={channel} variants={variants} />
            <ChannelSchedule channel={channel} now={now} />
            <ChannelReplays channel={channel} now={now} />
            <TechnicalDetails channelId={id} />
          </>
        )}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { alignSelf: 'center', width: '100%', maxWidth: 1040 },
  back: { alignItems: 'flex-start', marginLeft: -10, marginBottom: space.s2 },
});
