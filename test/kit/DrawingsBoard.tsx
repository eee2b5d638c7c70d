/*
 * Lays out the kit's drawings on one screen: the wave above a sample count, an icon grid, then the
 * illustrations. The grid follows ICON_NAMES, so an icon added there shows up here, while scenes
 * come from the local SCENES list and must be added by hand.
 */
import { StyleSheet, View } from 'react-native';
import {
  CountUp,
  colors,
  fonts,
  ICON_NAMES,
  Icon,
  Illustration,
  IvroWave,
  PageHead,
  Screen,
  T,
  Text,
} from '@/ui';
import { Specimen, Wrap } from './Specimen';

const SCENES = ['antenna', 'signal', 'evening', 'search', 'heart', 'film', 'box'] as const;

export function DrawingsBoard() {
  return (
    <Screen>
      <PageHead title="Dessins" sub="Un emblème, ses icônes et ses scènes" />
      <View style={styles.emblem}>
        <IvroWave />
        <CountUp value={12_480} style={styles.figure} />
        <T muted>chaînes</T>
      </View>
      <Specimen title="Icônes">
        <View testID="icons" style={styles.icons}>
          {ICON_NAMES.map((name) => (
            <View key={name} style={styles.icon}>
              <Icon name={name} size={28} />
              <Text style={styles.name}>{name}</Text>
            </View>
          ))}
        </View>
      </Specimen>
      <Specimen title="Scènes">
        <Wrap>
          {SCENES.map((name) => (
            <Illustration key={name} name={name} width={156} />
          ))}
        </Wrap>
      </Specimen>
    </Screen>
  );
}

/**
 * An icon cell is 100 / 6, about 16.67 percent, so six fill a row; a column gap on that row would
 * push the sixth onto the next line.
 */
const styles = StyleSheet.create({
  emblem: { alignItems: 'center', marginVertical: 24 },
  figure: { marginTop: 24, fontFamily: fonts.display, fontSize: 40, color: colors.fg },
  icons: { flexDirection: 'row', flexWrap: 'wrap' },
  icon: { alignItems: 'center', gap: 6, width: `${100 / 6}%`, paddingVertical: 10 },
  name: { fontSize: 10, color: colors.muted },
});
