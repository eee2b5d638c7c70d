import { Button } from '@/ui/controls/Button';
import { Sheet, type SheetProps } from './Sheet';

type TaskSheetProps = Omit<SheetProps, 'actions'> & {
  label: string;
  /** What the button reads while the task runs. */
  busyLabel?: string;
  isBusy: boolean;
  isReady?: boolean;
  onSubmit: () => void;
};

/** A sheet with "Annuler" and one button that starts a task. It can't be closed while that task runs. */
export function TaskSheet({
  label,
  busyLabel = label,
  isBusy,
  isReady = true,
  onSubmit,
  onClose,
  ...sheet
}: TaskSheetProps) {
  function close(): void {
    if (!isBusy) onClose();
  }

  return (
    <Sheet
      {...sheet}
      onClose={close}
      actions={
        <>
          <Button variant="line" label="Annuler" disabled={isBusy} onPress={close} />
          <Button
            label={isBusy ? busyLabel : label}
            disabled={isBusy || !isReady}
            onPress={() => onSubmit()}
          />
        </>
      }
    />
  );
}
