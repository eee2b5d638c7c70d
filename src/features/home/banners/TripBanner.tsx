/*
 * Asks whether to change region when useRegion has a suggestion, and draws nothing otherwise. Both
 * answers go back to that hook, and a failure to save either one is reported.
 */
import { StyleSheet, View } from 'react-native';
import { useRegion } from '@/features/partners';
import { useFailureReport } from '@/state';
import { Button, space, T } from '@/ui';
import { Banner } from './Banner';
import { tripQuestion } from './banner-copy';

export function TripBanner() {
  const { suggestion, choose, dismiss } = useRegion();
  const onFailure = useFailureReport()('region_not_saved');
  if (!suggestion) return null;
  const { country, subdivision } = suggestion;

  return (
    <Banner>
      <T variant="ui" style={styles.question}>
        {tripQuestion(suggestion)}
      </T>
      <View style={styles.answers}>
        <Button small label="Changer" onPress={() => choose(country, subdivision).catch(onFailure)} />
        <Button small variant="line" label="Non merci" onPress={() => dismiss(country).catch(onFailure)} />
      </View>
    </Banner>
  );
}

/**
 * The question grows from a base of 220, so on a narrow strip the answers wrap to a second line.
 */
const styles = StyleSheet.create({
  question: { flexGrow: 1, flexBasis: 220, fontSize: 13.5 },
  answers: { flexDirection: 'row', gap: space.s2 },
});
