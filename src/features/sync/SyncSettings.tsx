/*
 * Shows the synchronisation settings: the switch, the rows for pairing and naming devices, and the
 * sheets they open. The service's status decides which rows appear, and most need this device to
 * have joined a sync space. One state value says which sheet is open, so two can't be open
 * together. Sheets report back through small helpers that close them, show a message and, after
 * setting up or joining, start a synchronisation.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { orNull } from '@/core/base';
import { MAX_DEVICE_NAME_CHARS, type SyncService } from '@/core/sync';
import {
  syncFor,
  useApp,
  useFailureReport,
  useIsCovered,
  useLogger,
  useNow,
  useReturnCount,
  useSavedText,
  useScreenData,
  useUnfolded,
} from '@/state';
import { ActionRow, Field, List, SettingsGroup, SwitchRow, space, useBusy, useToast } from '@/ui';
import { DisplayCode } from './Codes';
import { EraseSheet } from './EraseSheet';
import { AddDeviceSheet } from './pairing/AddDeviceSheet';
import { JOINED_MESSAGE, JoinDeviceSheet } from './pairing/JoinDeviceSheet';
import { SyncSetupSheet } from './SyncSetupSheet';
import { otherDevicesLine, syncStatusLine } from './status-lines';
import { useSyncStatus } from './useSyncStatus';

type OpenSheet = 'setup' | 'add' | 'join' | 'erase';

export function SyncSettings() {
  const { platform, services } = useApp();
  const { service, scheduler } = syncFor(platform, services);
  const status = useSyncStatus(service);
  const { joined } = status;
  const now = useNow();
  const toast = useToast();
  const logger = useLogger();
  const report = useFailureReport();
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  // Closes an open sheet as soon as the page is covered. State is set during render, which React
  // allows under a condition that then turns false: `sheet` is null on the next pass, so it
  // doesn't loop. The hook has to stay on the left of `&&`, or it would be skipped whenever no
  // sheet is open and break the order of hooks.
  if (useIsCovered() && sheet) setSheet(null);

  // `void` makes the effect return undefined; React would take a returned promise for a cleanup
  // function.
  useEffect(() => void orNull(() => service.load(), logger, 'sync_not_loaded'), [service, logger]);
  // A pairing link can move this device to another space while the page is covered.
  const { data: code } = useScreenData(() => service.pairingCode(), [service], {
    reloadOn: [joined, useReturnCount()],
    keepWhenLocked: true,
  });

  const close = () => setSheet(null);
  const syncNow = () => scheduler.trigger('manual');

  // Used on its own after adding a device, where no synchronisation is started from here.
  function finish(message: string): void {
    close();
    toast(message);
  }

  // Setting up and joining both end here, so the newly joined device synchronises at once instead
  // of waiting for its next occasion.
  function start(message: string): void {
    finish(message);
    void syncNow();
  }

  async function switchTo(isOn: boolean): Promise<void> {
    // Without a space to join there is nothing to enable yet, so setup opens instead. The switch
    // displays `status.enabled`, so it stays off if the user abandons the setup.
    if (isOn && !joined) return setSheet('setup');
    // Awaited before synchronising, so that the manual run finds synchronisation already enabled.
    // Switching off stops after this step.
    await service.setEnabled(isOn);
    if (isOn) await syncNow();
  }

  // Rows depend on `joined`, not on `enabled`: a device that has joined but is switched off can
  // still show its code, rename itself or erase the data. The place of « Ajouter un appareil » is
  // taken by « Scanner le QR code » on a device that hasn't joined.
  return (
    <SettingsGroup
      title="Synchronisation"
      hint="Commencez un film sur un appareil, finissez-le sur un autre. Reprises, historique, favoris, liste « À voir », envies et préférences voyagent chiffrés : le serveur ne voit jamais leur contenu, ni vos sources."
    >
      <List>
        <SwitchRow
          title="Synchroniser mes appareils"
          hint={joined ? syncStatusLine(status, now) : 'Désactivée'}
          value={status.enabled}
          onChange={(isOn) => switchTo(isOn).catch(report('sync_not_switched'))}
        />
        {joined && (
          <ActionRow
            icon="refresh"
            title="Synchroniser maintenant"
            hint={otherDevicesLine(status) ?? undefined}
            hasChevron={false}
            onPress={syncNow}
          />
        )}
        {joined ? (
          <ActionRow
            icon="plus"
            title="Ajouter un appareil"
            hint="Un QR code à scanner, valable 5 minutes et une seule fois"
            onPress={() => setSheet('add')}
          />
        ) : (
          <ActionRow
            icon="link"
            title="Scanner le QR code"
            hint="Affiché par un appareil déjà synchronisé"
            onPress={() => setSheet('join')}
          />
        )}
        {joined && code && <CodeRow code={code} service={service} />}
        {joined && <DeviceName service={service} name={status.deviceName} />}
        {joined && (
          <ActionRow
            icon="trash"
            title="Supprimer mes données synchronisées"
            hint="Efface tout du serveur. Rien n’est supprimé sur vos appareils."
            hasChevron={false}
            onPress={() => setSheet('erase')}
          />
        )}
      </List>
      <SyncSetupSheet
        visible={sheet === 'setup'}
        service={service}
        onClose={close}
        onJoined={() => start('Synchronisation activée')}
      />
      <JoinDeviceSheet
        visible={sheet === 'join'}
        service={service}
        onClose={close}
        onJoined={() => start(JOINED_MESSAGE)}
      />
      <AddDeviceSheet
        visible={sheet === 'add'}
        service={service}
        onClose={close}
        onPaired={(label) => finish(`${label} est associé`)}
      />
      <EraseSheet visible={sheet === 'erase'} service={service} onClose={close} />
    </SettingsGroup>
  );
}

/**
 * Keeps the code folded until it is asked for, since whoever reads it can bring another device
 * into the space.
 */
function CodeRow({ code, service }: { code: string; service: SyncService }) {
  const [isShown, setShown] = useUnfolded();
  const { run } = useBusy();

  // `isShown` is still the value from before the toggle, so the test below is true when unfolding
  // and false when folding.
  function toggle(): void {
    setShown(!isShown);
    // The code is about to be typed on another device, which then finds all the data. The first row tells a failure.
    if (!isShown) void run(() => service.share());
  }

  return (
    <>
      <ActionRow
        icon="link"
        label="Code d’appairage"
        title="Code de synchronisation"
        hint={
          isShown
            ? 'Saisissez ce code dans Réglages › Synchronisation sur l’autre appareil.'
            : 'Afficher le code'
        }
        expanded={isShown}
        onPress={toggle}
      />
      {isShown && <DisplayCode code={code} />}
    </>
  );
}

function DeviceName({ service, name }: { service: SyncService; name: string }) {
  const report = useFailureReport();
  // The failure is handled inside the save callback, so the field gets a promise that doesn't
  // reject when the service does.
  const field = useSavedText(name, (text) => service.setDeviceName(text).catch(report('device_not_named')));
  return (
    <View style={styles.name}>
      <Field
        label="Nom de cet appareil"
        autoCapitalize="sentences"
        maxLength={MAX_DEVICE_NAME_CHARS}
        {...field}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  name: { paddingTop: space.s3, paddingHorizontal: space.s4 },
});
