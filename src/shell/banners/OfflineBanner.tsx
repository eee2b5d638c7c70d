import { router } from 'expo-router';
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { useApp, useOnline } from '@/state';
import { Button, colors, Icon, Text, z } from '@/ui';
import { BannerCard, type OnBannerHeight } from './BannerCard';

export function OfflineBanner({ onHeight }: { onHeight: OnBannerHeight }) {
  const { refresh } = useApp();
  const isOnline = useOnline();
  const hasDownloads = useHasReadyDownloads();
  if (isOnline) return null;

  const message = hasDownloads
    ? 'Pas de connexion Internet. Vos téléchargements restent disponibles.'
    : 'Pas de connexion Internet';
  return (
    <BannerCard spoken={message} level={z.bar + 3} onHeight={onHeight} role="alert" style={styles.card}>
      <View style={styles.message}>
        <Icon name="wifioff" size={18} />
        <Text style={styles.text}>{message}</Text>
      </View>
      {hasDownloads && (
        <Button small variant="light" label="Téléchargements" onPress={() => router.navigate('/downloads')} />
      )}
      <Button small variant="line" label="Réessayer" onPress={refresh} />
    </BannerCard>
  );
}

function useHasReadyDownloads(): boolean {
  const { downloads } = useApp().services;
  return useSyncExternalStore(downloads.subscribe, () => downloads.getView().readyIds.size > 0);
}

const styles = StyleSheet.create({
  card: { flexWrap: 'wrap', justifyContent: 'flex-end', paddingRight: 8 },
  message: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    flexGrow: 1,
    flexShrink: 1,
    pointerEvents: 'none',
  },
  text: { flexGrow: 1, flexShrink: 1, minWidth: 140, fontSize: 14, color: colors.fg },
});
