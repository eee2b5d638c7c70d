/*
 * Places the town picker for events above a link to the events page. It holds no state: the picker
 * gets no props, so the chosen place is handled outside this section, and the row just navigates
 * to `/evenements`.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { EVENTS_TITLE, PlacePicker } from '@/features/events';
import { ActionRow, List, SettingsGroup, space } from '@/ui';

export function EventsSettings() {
  return (
    <SettingsGroup
      title={EVENTS_TITLE}
      hint="Concerts, catch, humour, festivals et grands matchs autour de votre ville."
    >
      <View style={styles.picker}>
        <PlacePicker />
      </View>
      <List>
        <ActionRow
          icon="compass"
          label="Ouvrir Près de chez vous"
          title="Voir les évènements"
          hint="Ce week-end, ce mois-ci et plus tard"
          onPress={() => router.navigate('/evenements')}
        />
      </List>
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  picker: { marginBottom: space.s4 },
});
