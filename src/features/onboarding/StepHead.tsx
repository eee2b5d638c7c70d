import { StyleSheet, View } from 'react-native';
import { colors, displayBold, fluid, T, Text, useScreenLayout } from '@/ui';

const POSITIONS = [0, 1, 2, 3];
// On a screen that is wider than this for its height, the title stops growing with the width.
const MAX_ASPECT = 1.4;

type StepHeadProps = {
  /** 0 is the welcome, which is centred and has no dots. */
  step: 0 | 1 | 2 | 3;
  title: string;
  /** The word that begins the second line, for a title that would break badly by itself. */
  breakBefore?: string;
  lead?: string;
};

export function StepHead({ step, title, breakBefore, lead }: StepHeadProps) {
  const { width, height } = useScreenLayout();
  const isWelcome = step === 0;
  const fontSize = fluid.onboardingTitle(Math.min(width, height * MAX_ASPECT), isWelcome);
  const titleSize = {
    fontSize,
    lineHeight: Math.round(fontSize * 1.16),
    letterSpacing: fontSize * -0.02,
  };

  return (
    <>
      {!isWelcome && <StepDots step={step} />}
      <Text
        role="heading"
        accessibilityLiveRegion="polite"
        style={[styles.title, titleSize, isWelcome && styles.centred]}
      >
        {breakBefore ? title.replace(` ${breakBefore}`, `\n${breakBefore}`) : title}
      </Text>
      {lead ? (
        <T muted style={[styles.lead, isWelcome && styles.centred]}>
          {lead}
        </T>
      ) : null}
    </>
  );
}

function StepDots({ step }: { step: number }) {
  return (
    <View accessible role="img" aria-label={`Étape ${step + 1} sur 4`} style={styles.dots}>
      {POSITIONS.map((position) => (
        <View key={position} style={[styles.dot, position <= step && styles.reached]} />
      ))}
      <T variant="mono" muted style={styles.count}>{`${step + 1} / 4`}</T>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { ...displayBold, color: colors.fg },
  lead: { fontSize: 16, lineHeight: 24 },
  centred: { textAlign: 'center' },
  dots: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 22, height: 3, borderRadius: 3, backgroundColor: colors.progressTrack },
  reached: { backgroundColor: colors.fg },
  count: { marginLeft: 6 },
});
