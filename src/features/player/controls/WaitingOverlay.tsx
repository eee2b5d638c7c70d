import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { connectionTakenMessage } from '@/core/playback';
import { STAGE_LOGO, stageStyles, useIsCrampedStage, useIsShortStage } from '@/features/player/stage-look';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { Button, ChannelLogo, stage, Text } from '@/ui';

// A shorter stall passes without a spinner.
const NOTICED_STALL_MS = 1500;
const SLOW_START_MS = 10_000;
const CONTROLS_ROOM = 130;

/** Mounted for as long as the stream is starting or stalled. */
export function WaitingOverlay({ model }: { model: PlayerModel }) {
  const { view, info, setPopover } = model;
  const isShort = useIsShortStage();
  const isCramped = useIsCrampedStage();
  const isNoticed = useHasLasted(NOTICED_STALL_MS, view.item?.id);
  const isSlow = useHasLasted(SLOW_START_MS, view.item?.id);
  const isLoading = view.status === 'loading';
  if (!isLoading && !isNoticed) return null;

  const hasWords = isSlow || view.connectionBlock !== null;
  const channel = isLoading && !(isShort && hasWords) ? info.channel : null;

  return (
    <View
      style={[
        stageStyles.layer,
        styles.overlay,
        hasWords && styles.dimmed,
        (isShort || (isCramped && hasWords)) && styles.raised,
      ]}
    >
      <View style={[styles.column, stageStyles.untouchable]}>
        {channel && (
          <ChannelLogo
            name={channel.name}
            logoUrl={channel.logoUrl}
            width={112}
            height={80}
            base={22}
            {...STAGE_LOGO}
          />
        )}
        <ActivityIndicator size="large" color={stage.fg} aria-label="Chargement du flux" />
        {view.connectionBlock && (
          <Text style={[stageStyles.note, styles.centred]}>
            {connectionTakenMessage(view.connectionBlock.max)}
          </Text>
        )}
        {isSlow && (
          <View>
            <Text style={[stageStyles.heading, styles.title, styles.centred]}>
              La lecture prend du temps.
            </Text>
            <Text style={[stageStyles.note, styles.centred]}>La source est lente en ce moment.</Text>
          </View>
        )}
      </View>
      {isSlow && info.variants.length > 1 && (
        <Button
          label="Changer de source"
          variant="ghost"
          small
          onStage
          onPress={() => setPopover('source')}
        />
      )}
    </View>
  );
}

/** Restarts for each item: the previous item's wait doesn't count. */
function useHasLasted(delayMs: number, itemId: string | undefined): boolean {
  const [hasLasted, setLasted] = useState(false);
  useEffect(() => {
    if (itemId === undefined) return;
    const timer = setTimeout(() => setLasted(true), delayMs);
    return () => {
      clearTimeout(timer);
      setLasted(false);
    };
  }, [delayMs, itemId]);
  return hasLasted;
}

const styles = StyleSheet.create({
  overlay: { alignItems: 'center', justifyContent: 'center', gap: 14, paddingHorizontal: 32 },
  // The last frame of a stalled stream may be as light as the text.
  dimmed: { backgroundColor: '#00000080' },
  raised: { paddingBottom: CONTROLS_ROOM },
  column: { alignItems: 'center', gap: 16, maxWidth: 420 },
  title: { marginBottom: 4, fontSize: 20 },
  centred: { textAlign: 'center' },
});
