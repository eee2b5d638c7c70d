/*
 * Shows a title's directors and main actors as chips that open the page of that person. The names
 * are first reduced to the ones to display, and nothing is rendered when none remain.
 */
import { StyleSheet, View } from 'react-native';
import { withDe } from '@/core/base';
import { Chip, T } from '@/ui';
import { openPerson } from './open-person';
import { creditChips, hasPeople, type People } from './people';

export function CreditsSection(people: People) {
  // From here on only the reduced lists count: a director who also acts has a single chip, among
  // the directors. With eight other actors, six get a chip and the closing text reads "+ 2 au
  // casting".
  const chips = creditChips(people);
  if (!hasPeople(chips)) return null;

  return (
    <View style={styles.section}>
      <T variant="ui" role="heading">
        Distribution
      </T>
      <View style={styles.chips}>
        {chips.directors.map((name) => (
          <Chip
            key={name}
            label={name}
            note="Réalisation"
            icon="user"
            hint={`Films et séries ${withDe(name)}`}
            selected={false}
            onPress={() => openPerson(name)}
          />
        ))}
        {chips.cast.map((name) => (
          <Chip
            key={name}
            label={name}
            hint={`Films et séries avec ${name}`}
            selected={false}
            onPress={() => openPerson(name)}
          />
        ))}
        {chips.more > 0 && <T variant="meta" muted>{`+ ${chips.more} au casting`}</T>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 10, marginTop: 4 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
});
