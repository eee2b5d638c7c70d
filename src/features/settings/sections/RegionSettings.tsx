/*
 * Shows the region in use and offers three ways to change it: the list, the device's own settings
 * or the position. `useRegionChoice` does the saving, and this section keeps just whether the list
 * is unfolded. The list and the button that follows the device both go through `pickAndFold`,
 * while the position button leaves the list as it is.
 */
import { type ComponentRef, useRef } from 'react';
import { type LayoutChangeEvent, ScrollView, StyleSheet, View } from 'react-native';
import type { Region } from '@/core/base';
import { REGION_OPTIONS, type RegionOption, regionName } from '@/core/cloud';
import { useUnfolded } from '@/state';
import { ActionRow, colors, Icon, List, Row, RowBody, SettingsGroup } from '@/ui';
import { useRegionChoice } from './useRegionChoice';

const HINT =
  'Elle règle les médias d’Actus, les bons plans, les services de streaming proposés et les fêtes. Votre choix passe toujours avant l’appareil, et rien n’est envoyé.';

export function RegionSettings() {
  const { current, pick, followPosition } = useRegionChoice();
  const [isListed, setListed] = useUnfolded();
  // Tells a region picked by the user from one worked out by the app. It decides the hint of the
  // first row and whether the row that returns to the device's region is shown, as that row would
  // have nothing to undo otherwise.
  const isManual = current.source === 'manual';

  // Folds the list without waiting for the save, because `pick` returns nothing and reports its
  // own failures. null goes back to the automatic region.
  function pickAndFold(option: RegionOption | null): void {
    setListed(false);
    pick(option);
  }

  return (
    <SettingsGroup title="Ma région" hint={regionHint(current)}>
      <List>
        <ActionRow
          icon="globe"
          label="Changer ma région"
          title={regionName(current)}
          hint={isManual ? 'Choisie par vous' : 'Détectée sur cet appareil'}
          expanded={isListed}
          onPress={() => setListed(!isListed)}
        />
        {isListed && <RegionList current={current} onPick={pickAndFold} />}
        {isManual && (
          <ActionRow
            icon="compass"
            title="Suivre mon appareil"
            hint="Langue, fuseau horaire et ville choisie pour les évènements"
            hasChevron={false}
            onPress={() => pickAndFold(null)}
          />
        )}
        <ActionRow
          icon="compass"
          label="Utiliser ma position"
          title="Utiliser ma position (facultatif)"
          hint="Arrondie à une dizaine de kilomètres, gardée sur l’appareil"
          hasChevron={false}
          onPress={followPosition}
        />
      </List>
    </SettingsGroup>
  );
}

/**
 * Scrolls by itself inside the page, which is why nested scrolling is enabled, and opens with the
 * current region in view.
 */
function RegionList({ current, onPick }: { current: Region; onPick: (option: RegionOption) => void }) {
  // The position of a row is known just after layout, so scrolling waits for `onLayout` of the
  // current row. With rows 54 high, the row at index 10 starts at 540 and the list scrolls to 486,
  // leaving one row visible above it. There is no animation, so the list seems to open in the
  // right place.
  const list = useRef<ComponentRef<typeof ScrollView>>(null);
  // The region before it shows that the list goes on above.
  const reveal = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    list.current?.scrollTo({ y: layout.y - layout.height, animated: false });

  return (
    <ScrollView
      ref={list}
      nestedScrollEnabled
      persistentScrollbar
      keyboardShouldPersistTaps="handled"
      style={styles.options}
    >
      {REGION_OPTIONS.map((option) => {
        // Both parts must match. Options of one country can differ by subdivision alone, and an
        // option without one matches just when the current region has none either.
        const isCurrent = option.country === current.country && option.subdivision === current.subdivision;
        return (
          <View key={option.name} onLayout={isCurrent ? reveal : undefined}>
            <Row label={option.name} onPress={() => onPick(option)}>
              <RowBody title={option.name} />
              {isCurrent && <Icon name="check" color={colors.accent} />}
            </Row>
          </View>
        );
      })}
    </ScrollView>
  );
}

/**
 * The extra sentence is added for any source other than `manual`, so a deduced region is presented
 * as provisional.
 */
function regionHint({ source }: Region): string {
  return source === 'manual' ? HINT : `${HINT} Pour l’instant, Ivro la déduit de l’appareil.`;
}

const styles = StyleSheet.create({
  // Five rows and a half. If they were all in the page, collapsing them would leave it scrolled far down.
  options: { maxHeight: 297, backgroundColor: colors.fgSoft },
});
