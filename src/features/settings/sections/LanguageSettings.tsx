/*
 * Lets the user pick the languages of the content and decide what happens to the rest. The tiles
 * edit the list of preferred languages, while the switches below go by preference name. Two of
 * those switches depend on `hideOtherLanguages` and are disabled while it is off. Taps on tiles
 * are queued, since each one rewrites the whole list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TaskQueue } from '@/core/base';
import { LANGUAGES, toggleLanguage } from '@/features/languages';
import { PrefSwitch } from '@/features/settings/PrefSwitch';
import { useApp, useFailureReport } from '@/state';
import { List, SettingsGroup, space, Tile, useScreenLayout } from '@/ui';

const NO_EFFECT = 'Sans effet tant que les autres langues sont affichées';

export function LanguageSettings() {
  const { hideOtherLanguages } = useApp().prefs;
  // Builds the props of a switch that matters just while other languages are hidden. With hiding
  // off, the switch is disabled and its hint says why; its own preference isn't changed, so the
  // earlier choice is there again when hiding is turned back on.
  const whileHiding = (hint: string) => ({
    hint: hideOtherLanguages ? hint : NO_EFFECT,
    disabled: !hideOtherLanguages,
  });

  return (
    <SettingsGroup
      title="Langues des contenus"
      hint="Ivro lit les indices de chaque source (FR |, VFF, TRUEFRENCH, MULTI FR, pistes audio) pour ne garder que ce qui vous parle."
    >
      <LanguageTiles />
      <List>
        <PrefSwitch
          name="hideOtherLanguages"
          label="Masquer les autres langues"
          hint="Les chaînes et catalogues étrangers disparaissent des listes et de la recherche"
        />
        <PrefSwitch
          name="includeVostfr"
          label="Inclure la VO sous-titrée en français"
          {...whileHiding('VOSTFR, après les versions doublées')}
        />
        <PrefSwitch
          name="showUntaggedVod"
          label="Afficher les titres sans langue indiquée"
          {...whileHiding(
            'La source ne dit pas la langue de la plupart des films et séries. Activé, ce catalogue s’affiche aussi.',
          )}
        />
      </List>
    </SettingsGroup>
  );
}

function LanguageTiles() {
  const { services, prefs, updatePreferences } = useApp();
  const { compact } = useScreenLayout();
  const report = useFailureReport();
  // The lazy initializer creates one queue for the life of the component. A queue made on each
  // render would let two quick taps run side by side: both would read the same list, and the
  // second save would erase the first.
  const [turns] = useState(() => new TaskQueue());

  // Each tap starts from the value that the previous one stored, which the page may not show yet.
  async function toggle(code: string): Promise<void> {
    // Read inside the queued turn, not when the tap happens. If the list holds A and the user taps
    // B then C, the second turn reads A and B and adds C, where the rendered `prefs` might still
    // hold A alone.
    const { preferredLanguages: before } = await services.library.preferences();
    const after = toggleLanguage(before, code);
    // A toggle normally makes the list one longer or one shorter. An equal length therefore means
    // that `toggleLanguage` left the choice as it was, and the save is skipped.
    if (after.length !== before.length) await updatePreferences({ preferredLanguages: after });
  }

  // The check mark follows the rendered preferences, so a tile changes once its update has reached
  // them, not at the moment of the tap.
  return (
    <View style={styles.tiles}>
      {LANGUAGES.map(({ code, native }) => (
        <View key={code} style={compact ? styles.half : styles.quarter}>
          <Tile
            multiple
            trailingCheck
            title={native}
            selected={prefs.preferredLanguages.includes(code)}
            onPress={() => turns.enqueue(() => toggle(code)).catch(report('preference_not_saved'))}
          />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2, marginBottom: space.s4 },
  half: { flexGrow: 1, flexBasis: '45%' },
  quarter: { flexGrow: 1, flexBasis: '22%', minWidth: 140 },
});
