/*
 * Draws a button that erases the watch history once the user has confirmed. A press only stores a
 * confirmation for the sheet; the erasing itself is its `run`, and closing the sheet sets the
 * state back to null.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useApp, useFailureReport } from '@/state';
import { Button, type Confirmation, ConfirmSheet, space, useToast } from '@/ui';

export function ClearHistory() {
  const { services, refresh } = useApp();
  const toast = useToast();
  const report = useFailureReport();
  const [confirmation, setConfirmation] = useState<Confirmation | null>(null);

  // Success and failure are the two arguments of one `then`, so the report covers a rejected
  // clearing but not an error thrown by the success handler. Nothing is refreshed or announced
  // before the service has resolved.
  const clear = () =>
    services.library.clearHistory().then(
      () => {
        refresh();
        toast('Historique effacé');
      },
      report('history_not_cleared', 'L’historique n’a pas pu être effacé.'),
    );
  const ask = () =>
    setConfirmation({
      title: 'Effacer l’historique ?',
      sub: 'Les chaînes, films et épisodes regardés disparaîtront de la liste. Vos favoris et votre progression sur les films restent.',
      action: 'Effacer',
      run: clear,
    });

  return (
    <View style={styles.foot}>
      <Button label="Effacer l’historique" variant="text" onPress={ask} />
      <ConfirmSheet confirmation={confirmation} onClose={() => setConfirmation(null)} />
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', justifyContent: 'center', paddingTop: space.s4 },
});
