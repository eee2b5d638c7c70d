/*
 * Offers what can be done with one event: follow its match, see the tickets, put it in the
 * calendar or set an alert. The buttons depend on the event and the platform, and each hands its
 * work to a hook or helper, so this component keeps no state of its own.
 */
import { StyleSheet, View } from 'react-native';
import { systemClock } from '@/core/base';
import type { NearbyEvent } from '@/core/cloud';
import { useArticleReader } from '@/features/news';
import { partnerHost } from '@/features/partners';
import { openMatch, useApp, useLogger } from '@/state';
import { Button, space, useToast } from '@/ui';
import { addToCalendar } from './add-to-calendar';
import { useReminder } from './useReminder';

export function EventActions({ event }: { event: NearbyEvent }) {
  // Where notifications aren't supported, the alert button is left out instead of being shown
  // disabled.
  const canRemind = useApp().services.events.notificationsSupported;
  const { isReminded, toggle } = useReminder(event);
  const { open, reader } = useArticleReader();
  const toast = useToast();
  const logger = useLogger();
  const { url, title, matchId } = event;

  // The clock is read at the tap, not at render. An opened form or a shared file is its own
  // confirmation, so just a failure brings a message.
  async function exportToCalendar(): Promise<void> {
    const outcome = await addToCalendar(event, systemClock(), logger);
    if (outcome === 'failed') toast('Le calendrier n’a pas pu s’ouvrir.', 'error');
  }

  // The reader element comes from the same hook as open, and has to stay rendered here for the
  // ticket page to appear. The match button needs a match id, which many kinds of event have no
  // use for.
  return (
    <View style={styles.actions}>
      {matchId ? (
        <Button
          style={styles.button}
          icon="live"
          label="Suivre le match"
          onPress={() => openMatch(matchId)}
        />
      ) : null}
      <Button
        style={styles.button}
        icon="link"
        label="Voir les billets"
        onPress={() => open({ url, title, source: partnerHost(url) })}
      />
      <Button
        style={styles.button}
        variant="line"
        icon="clock"
        label="Ajouter au calendrier"
        onPress={exportToCalendar}
      />
      {canRemind && (
        <Button
          style={styles.button}
          variant={isReminded ? 'ghost' : 'line'}
          icon={isReminded ? 'check' : 'bell'}
          label={isReminded ? 'Alerte programmée' : 'M’alerter'}
          onPress={toggle}
        />
      )}
      {reader}
    </View>
  );
}

/**
 * The buttons wrap, and those on one line grow to share the width left over.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2 },
  // Narrow enough for two of them to share a line on the smallest phones.
  button: { flexGrow: 1, paddingHorizontal: space.s3 },
});
