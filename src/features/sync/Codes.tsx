/*
 * Renders the two kinds of code used in pairing, both in a fixed-width font and with an accessible
 * label that holds the code unaltered. The long code can be selected, and its size follows the
 * screen width.
 */
import { StyleSheet } from 'react-native';
import { cq, fonts, space, T, useScreenLayout } from '@/ui';

export const SAMPLE_CODE = 'ABCD-EFGH-JKMN-PQRS-TUVW-XYZ2';

/** A code in its display form, sized to stay on one line. */
export function DisplayCode({ code }: { code: string }) {
  const fontSize = cq(useScreenLayout().width, 13, 4.2, 20);
  return (
    <T selectable aria-label={`Code ${code}`} style={[styles.code, { fontSize }]}>
      {code}
    </T>
  );
}

export function VerificationDigits({ digits }: { digits: string }) {
  // The gap falls after the second digit, so `4821` is shown as `48 21`, while the label keeps
  // `4821`.
  return (
    <T aria-label={`Code de vérification ${digits}`} style={styles.digits}>
      {`${digits.slice(0, 2)} ${digits.slice(2)}`}
    </T>
  );
}

const styles = StyleSheet.create({
  code: {
    paddingVertical: space.s3,
    paddingHorizontal: space.s2,
    fontFamily: fonts.mono,
    fontWeight: '700',
    lineHeight: 26,
    textAlign: 'center',
  },
  digits: {
    paddingVertical: space.s4,
    fontFamily: fonts.mono,
    fontSize: 52,
    fontWeight: '700',
    lineHeight: 62,
    textAlign: 'center',
  },
});
