/*
 * Shows the adult envies and their own chips to add more while the code is entered, and otherwise
 * a single row that opens the gate. The envies, the lock state and the callbacks come from the
 * parent; the only state kept here is whether the gate is showing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Interest } from '@/core/store';
import { AdultGate } from '@/features/adult';
import { useApp } from '@/state';
import { ActionRow, Chip, ChipWrap, List, SettingsGroup, space } from '@/ui';
import { AddEnvie, type OnAdd } from './AddEnvie';

type AdultEnviesProps = {
  unlocked: boolean;
  /**
   * Must hold adult envies only, as nothing is filtered here. When empty, the chips are left out
   * but the presets to add remain.
   */
  interests: readonly Interest[];
  onOpen: (interest: Interest) => void;
  onLongPress: (interest: Interest) => void;
  onAdd: OnAdd;
};

export function AdultEnvies({ unlocked, interests, onOpen, onLongPress, onAdd }: AdultEnviesProps) {
  // Called by the gate on unlocking. The switch to the unlocked view comes through the unlocked
  // prop, which this component never sets.
  const { refresh } = useApp();
  // Goes back to false only through the gate's onClose.
  const [isAsking, setAsking] = useState(false);

  return (
    <>
      {unlocked ? (
        <SettingsGroup
          title="Envies +18"
          hint="Visibles seulement tant que votre code est entré. Jamais d’alerte, jamais sur l’accueil sans le code."
        >
          <View style={styles.rows}>
            {interests.length > 0 && (
              <ChipWrap>
                {interests.map((interest) => (
                  <Chip
                    key={interest.id}
                    label={interest.label}
                    selected={false}
                    onPress={() => onOpen(interest)}
                    onLongPress={() => onLongPress(interest)}
                  />
                ))}
              </ChipWrap>
            )}
            <AddEnvie adult onAdd={onAdd} />
          </View>
        </SettingsGroup>
      ) : (
        <List>
          <ActionRow
            icon="lock"
            title="Débloquer pour voir les envies adultes"
            onPress={() => setAsking(true)}
          />
        </List>
      )}
      <AdultGate visible={isAsking} onClose={() => setAsking(false)} onUnlocked={refresh} />
    </>
  );
}

const styles = StyleSheet.create({
  rows: { gap: space.s4 },
});
