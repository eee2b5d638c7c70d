/*
 * Turns on sync for this device with a secret that is either generated here or typed by the user.
 * Both modes end in the same `service.join` call and differ only in where the secret comes from
 * and in whether it must already be in use. A refusal stays on the sheet as an error, with the
 * secret kept for another try. A successful join and a plain close both go through `leave`, which
 * resets the form before the parent hears of it, so the next opening starts with an empty field
 * and a new code.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { orNull } from '@/core/base';
import type { SyncService } from '@/core/sync';
import { useLogger } from '@/state';
import { ErrorNote, Field, panelLook, type Segment, Segmented, space, T, TaskSheet, useBusy } from '@/ui';
import { DisplayCode, SAMPLE_CODE } from './Codes';

type Mode = 'first' | 'join';

const MODES: Segment<Mode>[] = [
  { id: 'first', label: 'Premier appareil' },
  { id: 'join', label: 'J’ai déjà un code' },
];

type SyncSetupSheetProps = {
  visible: boolean;
  service: SyncService;
  onClose: () => void;
  onJoined: () => void;
};

export function SyncSetupSheet({ visible, service, onClose, onJoined }: SyncSetupSheetProps) {
  const logger = useLogger();
  const { isBusy, run } = useBusy();
  const [mode, setMode] = useState<Mode>('first');
  // The initializer is a function, so a code is generated at mount and not on each render. The
  // code must hold still while the sheet is open, since the user may be copying it down.
  const [freshCode, setFreshCode] = useState(() => service.newPairingCode());
  const [typed, setTyped] = useState('');
  const [error, setError] = useState<string | null>(null);
  // Trimming serves only the emptiness check below: three spaces leave the button disabled, but a
  // typed code is passed to the service exactly as entered.
  const secret = mode === 'first' ? freshCode : typed;
  const isReady = secret.trim() !== '';

  // Also after a join: a space created later must not reuse the code of the one that was erased.
  function leave(tell: () => void): void {
    setTyped('');
    setError(null);
    setFreshCode(service.newPairingCode());
    tell();
  }

  // A refusal brings its own reason. When the call yields null instead, there is no reason to
  // show, and the general sentence takes its place.
  const join = () =>
    run(async () => {
      setError(null);
      // Only a typed code has to be in use already. A code just generated here is new, so the same
      // demand would turn away every first device.
      const joining = () => service.join(secret, { mustBeInUse: mode === 'join' });
      const result = await orNull(joining, logger, 'sync_not_joined');
      if (result?.ok) leave(onJoined);
      else setError(result?.reason ?? 'La synchronisation n’a pas pu être activée. Réessayez.');
    });

  // Ignored during a join: the running call keeps the secret and mode it started with, and its
  // error would otherwise land under the other mode. The error is cleared because both modes
  // display the same one.
  function chooseMode(chosen: Mode): void {
    if (isBusy) return;
    setMode(chosen);
    setError(null);
  }

  return (
    <TaskSheet
      visible={visible}
      title="Synchroniser mes appareils"
      sub="Commencez un film sur un appareil, finissez-le sur un autre. Tout est chiffré sur vos appareils : le serveur ne voit ni vos titres ni ce code."
      label={mode === 'first' ? 'Activer' : 'Rejoindre'}
      busyLabel="Activation…"
      isBusy={isBusy}
      isReady={isReady}
      onSubmit={join}
      onClose={() => leave(onClose)}
    >
      <View style={styles.blocks}>
        <Segmented stretch label="Cet appareil" segments={MODES} value={mode} onChange={chooseMode} />
        {mode === 'first' ? (
          <>
            <T>Votre code, à saisir sur vos autres appareils :</T>
            {/* The next code is generated as the sheet closes, and must not be taken for this one. */}
            <View style={[panelLook, !visible && styles.hidden]}>
              <DisplayCode code={freshCode} />
            </View>
            <T variant="meta" muted>
              Notez-le : il reste affiché dans Réglages › Synchronisation.
            </T>
            <ErrorNote text={error} />
          </>
        ) : (
          <Field
            label="Code ou phrase de synchronisation"
            placeholder={SAMPLE_CODE}
            hint="Le code affiché sur votre premier appareil, ou votre propre phrase (12 caractères au moins). Le code est plus sûr : quiconque devine la phrase voit tout ce que vous synchronisez."
            autoCapitalize="characters"
            error={error}
            readOnly={isBusy}
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={() => isReady && join()}
          />
        )}
      </View>
    </TaskSheet>
  );
}

/**
 * `hidden` uses opacity and not removal, so the panel keeps its space and the sheet does not
 * change height while it closes.
 */
const styles = StyleSheet.create({
  blocks: { gap: space.s4 },
  hidden: { opacity: 0 },
});
