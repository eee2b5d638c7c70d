/*
 * Draws the sheet through which a new device joins an existing synchronisation. The flow hook owns
 * the current step, and each step is turned into a plain view object that one shared sheet
 * renders. A code comes from the camera or the text field and leads to a confirmation; only
 * confirming claims it, after which the sheet shows digits to compare while the other device
 * decides. A failed claim or a refusal leads back to the first step with an error text.
 */
import { parsePairingUrl, typedPairingCode } from '@/core/sync';
import { CAMERA_EXPLANATION, QrScanner } from '@/features/qr';
import { SAMPLE_CODE, VerificationDigits } from '@/features/sync/Codes';
import { useSyncStatus } from '@/features/sync/useSyncStatus';
import { Button, ErrorNote, Field, Sheet, type SheetProps } from '@/ui';
import { type JoinOptions, useJoinFlow } from './useJoinFlow';

export const JOINED_MESSAGE = 'Appareil associé. Synchronisation…';

const SCANNER_HEIGHT = 280;

/**
 * What one step puts in the sheet. Without an action, the sheet offers only the cancel button.
 */
type StepView = Pick<SheetProps, 'title' | 'sub' | 'children'> & {
  action?: { label: string; disabled: boolean; onPress: () => void };
};

/**
 * The options go whole to the flow hook, while onClose stays here: the hook never closes the sheet
 * itself.
 */
export function JoinDeviceSheet({ onClose, ...options }: JoinOptions & { onClose: () => void }) {
  const { visible, service } = options;
  const { deviceName, joined } = useSyncStatus(service);
  const { step, isBusy, typed, setTyped, takeCode, claim } = useJoinFlow(options);

  function findView(error: string | undefined): StepView {
    // An incomplete or malformed entry gives no code, which disables the button. The keyboard's
    // submit key ignores that disabled state, so submit tests the code again.
    const code = typedPairingCode(typed ?? '');
    const submit = () => code && takeCode(code);
    // A null typed value means the camera, and any string, even an empty one, means the field. The
    // scanner is mounted only while the sheet is visible, and choosing manual entry sets typed to
    // an empty string, which swaps the scanner for the field.
    return {
      title: 'Scanner le QR code',
      sub: 'Sur un appareil déjà synchronisé : Réglages › Synchronisation › Ajouter un appareil.',
      action: typed === null ? undefined : { label: 'Continuer', disabled: !code, onPress: submit },
      children: (
        <>
          <ErrorNote text={error} />
          {typed === null && visible && (
            <QrScanner
              explanation={CAMERA_EXPLANATION}
              label="Appareil photo : visez le QR code d’appairage"
              height={SCANNER_HEIGHT}
              parse={parsePairingUrl}
              onCode={takeCode}
              onManual={() => setTyped('')}
            />
          )}
          {typed !== null && (
            <Field
              label="Code affiché sous le QR code"
              placeholder={SAMPLE_CODE}
              hint="24 caractères, valable 5 minutes."
              autoCapitalize="characters"
              value={typed}
              onChangeText={setTyped}
              onSubmitEditing={submit}
            />
          )}
        </>
      ),
    };
  }

  // A device that has already joined gets a different warning, because claiming a code from
  // another group makes it leave its own and share its data with new people.
  function confirmView(code: string): StepView {
    return {
      title: 'Associer cet appareil ?',
      sub: joined
        ? `${deviceName} est déjà synchronisé. Si ce code vient d’une autre synchronisation, il quittera la sienne. Les personnes qui utilisent l’autre verront vos reprises, votre historique, vos favoris, vos listes et vos envies, et vous verrez les leurs.`
        : `${deviceName} rejoindra la synchronisation de vos autres appareils : reprises, favoris, listes et préférences.`,
      action: { label: isBusy ? 'Association…' : 'Associer', disabled: isBusy, onPress: () => claim(code) },
    };
  }

  function stepView(): StepView {
    if (step.name === 'find') return findView(step.error);
    // Only find and confirm are tested, so the waiting step is what remains, and the type checker
    // then knows that digits exists.
    return step.name === 'confirm' ? confirmView(step.code) : waitingView(step.digits);
  }

  // The action is taken out because it becomes a button; the rest of the view is spread onto the
  // sheet as props.
  const { action, ...view } = stepView();
  return (
    <Sheet
      {...view}
      visible={visible}
      onClose={() => isBusy || onClose()}
      actions={
        <>
          <Button variant="line" label="Annuler" disabled={isBusy} onPress={() => onClose()} />
          {action && <Button {...action} />}
        </>
      }
    />
  );
}

/**
 * No action here: the decision is made on the other device, and the user can only cancel.
 */
function waitingView(digits: string): StepView {
  return {
    title: 'En attente de l’accord',
    sub: 'Acceptez sur l’autre appareil après avoir vérifié qu’il affiche ce code.',
    children: <VerificationDigits digits={digits} />,
  };
}
