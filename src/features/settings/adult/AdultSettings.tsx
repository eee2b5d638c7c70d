/*
 * Lets the user set, change or remove the code that hides adult content, and choose when it locks
 * again. The status read from the adult service decides what shows: placeholder, retry, or the
 * controls. A control that needs a code sets `mode`, which opens PinSheet; closing the sheet sets
 * it back to null. Locking and the timeout need no code and go straight to the service.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AdultLockStatus } from '@/core/device';
import type { PinMode } from '@/features/adult';
import { ChoiceRow } from '@/features/settings/ChoiceRow';
import { useApp, useFailureReport, useScreenData } from '@/state';
import { Button, List, SettingsGroup, Skeleton, space, T } from '@/ui';
import { PinSheet } from './PinSheet';

/**
 * Values are minutes, except 0, which means no delay: the content stays visible until the app is
 * closed.
 */
const TIMEOUTS = [
  { label: '1 min', value: 1 },
  { label: '5 min', value: 5 },
  { label: '15 min', value: 15 },
  { label: '1 h', value: 60 },
  { label: 'Jusqu’à fermer', value: 0 },
];

export function AdultSettings() {
  const { services, refresh } = useApp();
  const report = useFailureReport();
  // `status` is missing both while loading and after a failed first read; `error` tells the two
  // apart.
  const {
    data: status,
    error,
    reload,
  } = useScreenData(({ adult }) => adult.status(), [], { keepWhenLocked: true });
  const [mode, setMode] = useState<PinMode | null>(null);

  // The refresh comes second, so whatever it reads again is read after the lock call.
  function lock(): void {
    services.adult.lock();
    refresh();
  }

  return (
    <SettingsGroup
      title="Contenus adultes"
      hint="Ils restent dans la bibliothèque, masqués tant que le code n’est pas saisi. Aucune affiche n’est montrée."
    >
      <List>
        <View style={styles.lock}>
          {status ? (
            <LockControls status={status} onAsk={setMode} onLock={lock} />
          ) : (
            <UnknownLock hasFailed={error !== null} onRetry={reload} />
          )}
        </View>
        {status?.enabled && (
          <ChoiceRow
            title="Délai de verrouillage"
            choices={TIMEOUTS}
            value={status.timeoutMin}
            onChange={(minutes) =>
              services.adult.setTimeoutMin(minutes).then(refresh, report('adult_timeout_not_saved'))
            }
          />
        )}
      </List>
      <PinSheet mode={mode} onClose={() => setMode(null)} />
    </SettingsGroup>
  );
}

type LockControlsProps = { status: AdultLockStatus; onAsk: (mode: PinMode) => void; onLock: () => void };

/**
 * Without a code, creating one is the sole offer. With one, the first button either locks or asks
 * to unlock, while changing and removing are offered in both states.
 */
function LockControls({ status, onAsk, onLock }: LockControlsProps) {
  return (
    <>
      <T muted>{statusLine(status)}</T>
      <View style={styles.buttons}>
        {status.enabled ? (
          <>
            {status.unlocked ? (
              <Button small variant="line" label="Verrouiller" onPress={onLock} />
            ) : (
              <Button small label="Afficher" onPress={() => onAsk('unlock')} />
            )}
            <Button small variant="line" label="Modifier le code" onPress={() => onAsk('change')} />
            <Button
              small
              variant="text"
              label="Retirer le code"
              hitSlop={8}
              onPress={() => onAsk('remove')}
            />
          </>
        ) : (
          <Button small label="Définir un code" onPress={() => onAsk('create')} />
        )}
      </View>
    </>
  );
}

/** Not the same as having no PIN: offering to set one here would let a child replace the parents'. */
function UnknownLock({ hasFailed, onRetry }: { hasFailed: boolean; onRetry: () => void }) {
  // Retrying is offered only after a failure; until then the read is still under way.
  if (!hasFailed) return <Skeleton width="60%" height={78} />;
  return (
    <>
      <T muted>Le code n’a pas pu être lu · contenus masqués.</T>
      <View style={styles.buttons}>
        <Button small variant="line" label="Réessayer" onPress={onRetry} />
      </View>
    </>
  );
}

/**
 * `enabled` is tested first, as having no code means hidden content whatever `unlocked` says.
 */
function statusLine({ enabled, unlocked }: AdultLockStatus): string {
  if (!enabled) return 'Aucun code · contenus masqués.';
  return unlocked ? 'Visibles pour cette session.' : 'Code activé · contenus masqués.';
}

const styles = StyleSheet.create({
  lock: { gap: space.s3, padding: space.s4 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s2 },
});
