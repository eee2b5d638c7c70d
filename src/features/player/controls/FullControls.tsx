import { StyleSheet, View } from 'react-native';
import { useIsCrampedStage } from '@/features/player/stage-look';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { gradient, stage } from '@/ui';
import { ControlsLayer } from './ControlsLayer';
import { ErrorScreen } from './ErrorScreen';
import { WaitingOverlay } from './WaitingOverlay';

export function FullControls({ model, isPreviewing }: { model: PlayerModel; isPreviewing: boolean }) {
  const { failure } = model;
  const { status } = model.view;
  const isCramped = useIsCrampedStage();
  if (status === 'error' && failure) return <ErrorScreen model={model} failure={failure} />;

  // The TV card is dark already, and occupies the place of the spinner.
  const hasPicture = model.route.kind === 'here';
  const isWaiting = status === 'loading' || status === 'buffering';

  return (
    <>
      {hasPicture && model.controls.isVisible && (
        <View style={[styles.shade, isCramped && styles.deepShade]} />
      )}
      {hasPicture && isWaiting && <WaitingOverlay model={model} isPreviewing={isPreviewing} />}
      {model.controls.isVisible && <ControlsLayer model={model} />}
    </>
  );
}

const styles = StyleSheet.create({
  shade: { ...StyleSheet.absoluteFill, ...gradient(stage.controlsGradient), pointerEvents: 'none' },
  // Half-way up the stage, where the titles then are, the gradient is still clear.
  deepShade: { backgroundColor: '#00000059' },
});
