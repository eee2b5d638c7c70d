import { Button } from '@/ui/controls/Button';
import { useLastKnown } from '@/ui/data/useLastKnown';
import { Sheet } from './Sheet';

export type Confirmation = { title: string; sub: string; action: string; run(): void };

/** Asks before something that can't be undone. It closes at once, while the work goes on. */
export function ConfirmSheet({
  confirmation,
  onClose,
}: {
  confirmation: Confirmation | null;
  onClose: () => void;
}) {
  // The texts stay while the sheet slides away.
  const shown = useLastKnown(confirmation);

  function confirm(): void {
    confirmation?.run();
    onClose();
  }

  return (
    <Sheet
      visible={confirmation !== null}
      title={shown?.title ?? ''}
      sub={shown?.sub}
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Annuler" onPress={onClose} />
          <Button variant="danger" label={shown?.action ?? ''} onPress={confirm} />
        </>
      }
    />
  );
}
