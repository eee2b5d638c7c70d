/*
 * Shows a spinner in the centre of the stage while a stream starts or stalls, and adds more as the
 * wait grows. Two timers that start together drive it: the first lets a stall become visible, the
 * second brings the slow-source text and, with several variants, a button that opens the source
 * popover. A blocked connection shows its message without waiting for the second timer. The room
 * left in the centre decides whether the channel's logo fits above the spinner.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { connectionTakenMessage } from '@/core/playback';
import { StageCentre, useCentreRoom } from '@/features/player/stage/StageCentre';
import { STAGE_LOGO, stageStyles } from '@/features/player/stage-look';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { Button, ChannelLogo, stage, Text } from '@/ui';

// A shorter stall passes without a spinner.
const NOTICED_STALL_MS = 1500;
const SLOW_START_MS = 10_000;
/**
 * The least room in which the logo is drawn. With words under the spinner the bar is higher: a
 * room of 200 shows the logo alone with the spinner, but drops it once the words arrive.
 */
const LOGO_FROM_ROOM = { alone: 80, withWords: 350 };

/** Mounted for as long as the stream is starting or stalled. */
export function WaitingOverlay({ model, isPreviewing }: { model: PlayerModel; isPreviewing: boolean }) {
  // `footHeight` is used twice, to measure the room and to place the centre, so both must get the
  // same value.
  const { view, info, footHeight, setPopover } = model;
  const room = useCentreRoom(footHeight);
  // Both waits count from the mount or from the last change of item, whichever is later. All hooks
  // run before the early return below, as React needs the same hooks on each render.
  const isNoticed = useHasLasted(NOTICED_STALL_MS, view.item?.id);
  const isSlow = useHasLasted(SLOW_START_MS, view.item?.id);
  const isLoading = view.status === 'loading';
  // A zap's preview is shown in the same place, with the same logo.
  if (isPreviewing || (!isLoading && !isNoticed)) return null;

  // A blocked connection counts as words from the first visible render. Loading needs no delay at
  // all, whereas a stall must first pass `NOTICED_STALL_MS`, even when the connection is blocked.
  const hasWords = isSlow || view.connectionBlock !== null;
  const hasRoomForLogo = room >= LOGO_FROM_ROOM[hasWords ? 'withWords' : 'alone'];
  // A stall keeps the logo away, since only a loading stream gets one.
  const channel = isLoading && hasRoomForLogo ? info.channel : null;

  return (
    <StageCentre footHeight={footHeight} style={hasWords && styles.dimmed}>
      {channel && (
        <View style={stageStyles.untouchable}>
          <ChannelLogo
            name={channel.name}
            logoUrl={channel.logoUrl}
            width={112}
            height={80}
            base={22}
            {...STAGE_LOGO}
          />
        </View>
      )}
      <ActivityIndicator
        size="large"
        color={stage.fg}
        aria-label="Chargement du flux"
        style={stageStyles.untouchable}
      />
      {hasWords && (
        <View style={styles.words}>
          {view.connectionBlock ? (
            <Text style={[stageStyles.note, styles.centred]}>
              {connectionTakenMessage(view.connectionBlock.max)}
            </Text>
          ) : (
            <>
              <Text style={[stageStyles.heading, styles.title, styles.centred]}>
                La lecture prend du temps.
              </Text>
              <Text style={[stageStyles.note, styles.centred]}>La source est lente en ce moment.</Text>
            </>
          )}
        </View>
      )}
      {isSlow && info.variants.length > 1 && (
        <Button
          label="Changer de source"
          variant="ghost"
          small
          onStage
          onPress={() => setPopover('source')}
        />
      )}
    </StageCentre>
  );
}

/** Restarts for each item: the previous item's wait doesn't count. */
function useHasLasted(delayMs: number, itemId: string | undefined): boolean {
  const [hasLasted, setLasted] = useState(false);
  useEffect(() => {
    // Without an item no timer starts, so the result stays false.
    if (itemId === undefined) return;
    const timer = setTimeout(() => setLasted(true), delayMs);
    // The cleanup runs on a change of item as well as on unmount. Clearing the timer alone would
    // not be enough: if item A had waited 12 seconds, item B would inherit the true value and read
    // as slow at once.
    return () => {
      clearTimeout(timer);
      setLasted(false);
    };
  }, [delayMs, itemId]);
  return hasLasted;
}

const styles = StyleSheet.create({
  // The last frame of a stalled stream may be as light as the text.
  dimmed: { backgroundColor: '#00000080' },
  words: { flexShrink: 1, gap: 4, maxWidth: 420, pointerEvents: 'none' },
  title: { fontSize: 20 },
  centred: { textAlign: 'center' },
});
