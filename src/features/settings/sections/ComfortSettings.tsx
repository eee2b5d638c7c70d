/*
 * Renders the ambiance, advertising and comfort switches of the settings page. Each switch is
 * handed a preference name with its French texts, so no value or change handler passes through
 * here. The one thing loaded is the line of text about ads, which comes from the rewards service
 * and becomes the footer of the ad list.
 */
import { StyleSheet } from 'react-native';
import { PrefSwitch } from '@/features/settings/PrefSwitch';
import { useReturnCount, useScreenData } from '@/state';
import { List, SettingsGroup, space, T, useScreenLayout } from '@/ui';

/** Seasons, ads and vibrations. */
export function ComfortSettings() {
  // Gates the whole "Confort" group: on a layout that isn't coarse, the vibration switch isn't
  // rendered, though nothing here changes its stored preference.
  const { coarse } = useScreenLayout();
  // The return count is in `reloadOn`, so coming back to the page, for example after reading an
  // article, asks for the line again instead of keeping an outdated one.
  const { data: adsWeekLine } = useScreenData(({ rewards }) => rewards.adsLine(), [], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  });

  return (
    <>
      <SettingsGroup title="Ambiance">
        <List>
          <PrefSwitch
            name="seasonThemes"
            label="Thèmes de saison"
            hint="Les couleurs d’Ivro, quelques emojis qui flottent et un petit mot d’accueil suivent les saisons et les fêtes près de chez vous : Halloween, Noël, 14 juillet… Calculé sur l’appareil, rien n’est envoyé. Les emojis s’arrêtent si vous réduisez les animations."
          />
        </List>
      </SettingsGroup>
      <SettingsGroup title="Publicités">
        <List footer={adsWeekLine && <AdsWeekLine text={adsWeekLine} />}>
          <PrefSwitch
            name="adBlock"
            label="Bloquer les publicités"
            hint="Dans les articles ouverts dans Ivro : régies publicitaires, bandeaux et « contenus sponsorisés » sont écartés. Netflix, Prime Video et Canal+ ne sont pas filtrés, pour que la lecture ne soit pas perturbée."
          />
        </List>
      </SettingsGroup>
      {coarse && (
        <SettingsGroup title="Confort">
          <List>
            <PrefSwitch
              name="haptics"
              label="Retour haptique"
              hint="Une légère vibration quand vous changez d’onglet, choisissez un filtre, ajoutez une envie ou qu’une erreur survient"
            />
          </List>
        </SettingsGroup>
      )}
    </>
  );
}

/**
 * Announced politely: when the text changes after a reload, a screen reader waits for a pause
 * before reading it.
 */
function AdsWeekLine({ text }: { text: string }) {
  return (
    <T variant="smallMeta" muted aria-live="polite" style={styles.ads}>
      {text}
    </T>
  );
}

const styles = StyleSheet.create({
  ads: { paddingVertical: space.s3, paddingHorizontal: space.s4 },
});
