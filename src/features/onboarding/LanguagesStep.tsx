/*
 * Shows the language choice as a wrapping set of tiles with buttons to go back or continue. The
 * step holds no state: the chosen codes come in from the caller, each press sends a code out, and
 * the ticks change when the caller passes a new list.
 */
import { StyleSheet, View } from 'react-native';
import { LANGUAGES } from '@/features/languages';
import { Button, TEXT_BUTTON_INSET, Tile } from '@/ui';
import { SaveFailure } from './SaveFailure';
import { StepHead } from './StepHead';

type LanguagesStepProps = {
  chosen: readonly string[];
  hasSaveFailed: boolean;
  /**
   * Called with the same code for ticking and for unticking, so the caller has to work out which
   * one it is.
   */
  onToggle: (code: string) => void;
  onBack: () => void;
  onContinue: () => void;
};

export function LanguagesStep({ chosen, hasSaveFailed, onToggle, onBack, onContinue }: LanguagesStepProps) {
  return (
    <>
      <StepHead
        step={1}
        title="Dans quelle langue regardez-vous ?"
        breakBefore="regardez"
        lead="Ivro masque le reste. Vous pourrez changer d’avis à tout moment."
      />
      <View style={styles.tiles}>
        {LANGUAGES.map(({ code, native }) => (
          <View key={code} style={styles.cell}>
            <Tile
              multiple
              trailingCheck
              title={native}
              sub={code.toUpperCase()}
              selected={chosen.includes(code)}
              onPress={() => onToggle(code)}
            />
          </View>
        ))}
      </View>
      {hasSaveFailed && <SaveFailure />}
      <View style={styles.actions}>
        <Button variant="text" label="Retour" hitSlop={10} style={styles.back} onPress={onBack} />
        <Button label="Continuer" style={styles.forward} onPress={onContinue} />
      </View>
    </>
  );
}

/**
 * Tiles wrap on a basis of 220 and grow to fill their line: two need 448 with the gap, and a
 * narrower line holds one. The negative margin offsets the text button's inset, so its label lines
 * up with the left edge of the content.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  cell: { flexGrow: 1, flexBasis: 220 },
  actions: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  back: { marginLeft: -TEXT_BUTTON_INSET },
  forward: { minWidth: 160 },
});
