import type { PlayerModel } from '@/features/player/usePlayerHost';
import { ControlsLayer } from './ControlsLayer';
import { ErrorScreen } from './ErrorScreen';
import { WaitingOverlay } from './WaitingOverlay';

export function FullControls({ model }: { model: PlayerModel }) {
  const { status, failure } = model.view;
  if (status === 'error' && failure) return <ErrorScreen model={model} failure={failure} />;

  return (
    <>
      {(status === 'loading' || status === 'buffering') && <WaitingOverlay model={model} />}
      {model.controls.isVisible && <ControlsLayer model={model} />}
    </>
  );
}
