/*
 * Shows one envie in a sheet, with a switch for its alert and a button to remove it. The parent
 * opens it by passing an envie and closes it by passing null. An adult envie gets a sentence in
 * place of the switch, so no alert can be turned on for it here.
 */
import type { Interest } from '@/core/store';
import { Button, List, Sheet, SwitchRow, T, useLastKnown } from '@/ui';
import { alertLabel, kindLabel } from './envies-copy';

type EnvieSheetProps = {
  interest: Interest | null;
  onClose: () => void;
  onNotify: (interest: Interest, isOn: boolean) => void;
  onRemove: (interest: Interest) => void;
};

export function EnvieSheet({ interest, onClose, onNotify, onRemove }: EnvieSheetProps) {
  // Visibility follows interest but the content follows shown, so the sheet keeps its text while
  // it closes.
  const shown = useLastKnown(interest);
  if (!shown) return null;

  return (
    <Sheet
      visible={interest !== null}
      title={shown.label}
      sub={kindLabel(shown.kind)}
      onClose={onClose}
      actions={
        <>
          <Button
            variant="danger"
            icon="trash"
            label="Retirer cette envie"
            onPress={() => {
              // Closes first, then removes shown, which doesn't depend on the interest that
              // closing sets to null.
              onClose();
              onRemove(shown);
            }}
          />
          <Button variant="line" label="Fermer" onPress={() => onClose()} />
        </>
      }
    >
      {shown.adult ? (
        <T muted>Les envies +18 n’envoient jamais d’alerte.</T>
      ) : (
        <List>
          <SwitchRow
            title="M’alerter au coup d’envoi"
            hint="Une notification quand ça commence, sur la chaîne qui diffuse."
            label={alertLabel(shown.label, shown.notify)}
            value={shown.notify}
            onChange={(isOn) => onNotify(shown, isOn)}
          />
        </List>
      )}
    </Sheet>
  );
}
