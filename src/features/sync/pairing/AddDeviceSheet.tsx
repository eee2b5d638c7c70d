/*
 * Shows a QR code and a written code with which another device can join, then asks the user to
 * confirm the device that responds. `OfferSession` holds the state, and the component subscribes
 * to it and picks a screen from `state.step`. An offer starts when the sheet becomes visible and
 * stops when it is hidden or unmounted. The outcome comes back through the callbacks handed over
 * with the offer, and a refusal closes the sheet.
 */
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { systemTimers } from '@/core/base';
import { formatPairingCode, pairingCountdown, type SyncService } from '@/core/sync';
import { QrInvitation } from '@/features/qr';
import { DisplayCode, VerificationDigits } from '@/features/sync/Codes';
import { useForeground, useLogger, useNow } from '@/state';
import { Button, ErrorNote, Sheet, T, tabular, useLiveRegion } from '@/ui';
import { type Offer, OfferSession, type OfferState } from './offer-session';

const QR_SIDE = 220;
const COUNTDOWN_TICK_MS = 1000;

type AddDeviceSheetProps = {
  visible: boolean;
  service: SyncService;
  onClose: () => void;
  onPaired: (label: string) => void;
};

export function AddDeviceSheet({ visible, service, onClose, onPaired }: AddDeviceSheetProps) {
  const logger = useLogger();
  const isInForeground = useForeground();
  // One session for the life of the component. `subscribe` and `getSnapshot` are passed on without
  // their object, so they must work without relying on a call through `session`.
  const [session] = useState(() => new OfferSession({ service, timers: systemTimers, logger }));
  const state = useSyncExternalStore(session.subscribe, session.getSnapshot);

  const offer = () => void session.offer({ onPaired, onRefused: onClose });
  // Reads the latest callbacks without being a dependency of the effect. If the callbacks were
  // dependencies, a parent passing new functions on each render would stop the offer and start
  // another, changing the code while someone is scanning it.
  const onOpen = useEffectEvent(offer);
  useEffect(() => {
    if (!visible) return;
    onOpen();
    return () => session.stop();
  }, [visible, session]);

  // The code is as good as the space itself: it must not wait on a screen that nobody watches.
  const onLeft = useEffectEvent(onClose);
  useEffect(() => {
    // The check on `visible` keeps a sheet that is already closed from calling `onClose` whenever
    // the app goes to the background.
    if (visible && !isInForeground) onLeft();
  }, [visible, isInForeground]);

  if (state.step === 'requested') {
    // While an answer is on its way, both buttons are disabled and closing is ignored, so the
    // request cannot be answered twice or abandoned halfway.
    const { label, digits, isAnswering, error } = state;
    return (
      <Sheet
        visible={visible}
        title="Associer cet appareil ?"
        sub={`${label} demande à rejoindre la synchronisation. Vérifiez que son écran affiche le même code.`}
        onClose={() => isAnswering || onClose()}
        actions={
          <>
            <Button
              variant="line"
              label="Refuser"
              disabled={isAnswering}
              onPress={() => session.answer(false)}
            />
            <Button label="Associer" disabled={isAnswering} onPress={() => session.answer(true)} />
          </>
        }
      >
        <VerificationDigits digits={digits} />
        <ErrorNote text={error} />
      </Sheet>
    );
  }

  return (
    <Sheet
      visible={visible}
      title="Ajouter un appareil"
      sub="Sur l’autre appareil : Réglages › Synchronisation › Scanner le QR code. Ou visez-le avec l’appareil photo."
      onClose={onClose}
      actions={
        // Not the same buttons as those of a request: a press begun on "Nouveau code" must not end on "Associer".
        <View style={styles.actions}>
          <Button variant="line" label="Fermer" onPress={() => onClose()} />
          <Button label="Nouveau code" onPress={offer} />
        </View>
      }
    >
      <OfferBody state={state} />
    </Sheet>
  );
}

/**
 * The type leaves out `requested`, which the parent has already handled. What remains after the
 * two early returns carries an offer, whether still valid or gone.
 */
function OfferBody({ state }: { state: Exclude<OfferState, { step: 'requested' }> }) {
  if (state.step === 'preparing') return <Note text="Préparation du code…" />;
  if (state.step === 'failed') return <ErrorNote text={state.reason} />;
  return <ShownOffer offer={state.offer} isGone={state.step === 'gone'} />;
}

function ShownOffer({ offer, isGone }: { offer: Offer; isGone: boolean }) {
  // The device's clock may run ahead of the one that set the expiry, so the lead is subtracted
  // first. With an expiry at 160000, a device time of 105000 and a lead of 5000, 60000 ms remain
  // and not 55000.
  const countdown = pairingCountdown(offer.expiresAt, useNow(COUNTDOWN_TICK_MS) - offer.clockLeadMs);
  // Expiry is checked before `isGone`, so an offer that is both is described as expired.
  if (!countdown) return <Note text="Ce code a expiré. Touchez « Nouveau code »." />;
  if (isGone) return <Note text="Ce code n’est plus valable. Touchez « Nouveau code »." />;
  return (
    <QrInvitation text={offer.url} label="QR code d’appairage" side={QR_SIDE}>
      <View style={styles.words}>
        <T variant="meta" muted style={styles.countdown}>
          {countdown}
        </T>
        <DisplayCode code={formatPairingCode(offer.code)} />
      </View>
    </QrInvitation>
  );
}

/**
 * The text also goes through `useLiveRegion`, so that a change such as a code expiring can be
 * announced by a screen reader.
 */
function Note({ text }: { text: string }) {
  return (
    <T muted aria-live={useLiveRegion(text)} style={styles.note}>
      {text}
    </T>
  );
}

/**
 * `tabular` gives the digits equal widths, which keeps the centred countdown from shifting at
 * every tick.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: 10 },
  words: { flexShrink: 1 },
  countdown: { ...tabular, textAlign: 'center' },
  note: { paddingVertical: 48, textAlign: 'center' },
});
