/*
 * Covers the stage when playback has failed, with copy chosen from the failure and one main action
 * that either retries or opens the sources. A second button offers another version of the channel
 * or, if there is none, the next channel. The top bar stays usable throughout, so the player can
 * still be minimized.
 */
import { StyleSheet, View } from 'react-native';
import type { FailureKind } from '@/core/base';
import { OpenPopover } from '@/features/player/popovers/OpenPopover';
import { stageStyles } from '@/features/player/stage-look';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { Button, PressTarget, StateBlock, stage } from '@/ui';
import { errorScreenCopy } from './player-copy';
import { TopBar } from './TopBar';

/** Their action reads "Modifier…": a retry would change nothing. */
const MENDED_IN_SOURCES: readonly FailureKind[] = ['invalid-credentials', 'invalid-playlist'];

export function ErrorScreen({ model, failure }: { model: PlayerModel; failure: FailureKind }) {
  const { view, info, actions, popover, setPopover } = model;
  const { zap } = actions;
  // One variant is the one that just failed, so a choice makes sense from two up.
  const hasSeveralVersions = info.variants.length > 1;
  const { title, body, action } = errorScreenCopy(failure, view, hasSeveralVersions);
  // While a live retry is set, the main button retries even for these failures.
  const needsEditing = !view.liveRetry && MENDED_IN_SOURCES.includes(failure);

  const buttons = (
    <>
      <Button
        label={action}
        variant="light"
        onStage
        onPress={needsEditing ? actions.openSources : actions.retry}
      />
      {hasSeveralVersions && (
        <Button label="Changer de source" variant="ghost" onStage onPress={() => setPopover('source')} />
      )}
      {!hasSeveralVersions && zap && (
        <Button label="Chaîne suivante" variant="ghost" onStage onPress={() => zap(1)} />
      )}
    </>
  );

  // Order matters here: the invisible press target lies over the message, so a press there closes
  // the popover, but under the top bar and the popover, which keep their own touches.
  return (
    <View style={styles.screen}>
      <StateBlock onStage icon="alert" title={title} text={body} actions={buttons} />
      {popover === 'source' && (
        <PressTarget accessible={false} onPress={() => setPopover(null)} style={StyleSheet.absoluteFill} />
      )}
      <View style={stageStyles.layer}>
        <TopBar onMinimize={actions.minimize} />
      </View>
      {popover === 'source' && <OpenPopover model={model} overflow={[]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, justifyContent: 'center', backgroundColor: stage.errorOverlay },
});
