/*
 * Covers deal alerts with their keywords, and the market ticker of the home page. Switch and
 * keywords are two fields of one stored setting, each saved as a partial change, and the deals
 * service is polled after each save. The ticker is stored elsewhere, behind two plain functions,
 * which a small adapter turns into the shape that `useStoredSetting` expects.
 */
import { StyleSheet, View } from 'react-native';
import { DEAL_ALERTS_OFF, DEALS_PER_DAY, MAX_DEAL_KEYWORDS } from '@/core/cloud';
import { useAlertConsent } from '@/features/settings/useAlertConsent';
import { useStoredSetting } from '@/features/settings/useStoredSetting';
import { ALERT_EXPLANATIONS, useApp, useSavedText } from '@/state';
import { Field, List, SettingsGroup, SwitchRow, space } from '@/ui';

export function VerticalSettings() {
  const { dealAlerts } = useApp().services;
  const askConsent = useAlertConsent(ALERT_EXPLANATIONS.deals);
  // Keywords are stored as a list but edited as one text. `AirPods, PS5` is split at the comma
  // into `AirPods` and ` PS5`, with its leading space, and relies on the service for the tidying.
  const [{ enabled, keywords }, update] = useStoredSetting(dealAlerts, DEAL_ALERTS_OFF, () =>
    dealAlerts.poll(),
  );
  // The service trims them, and drops those that are empty or repeated.
  const field = useSavedText(keywords.join(', '), (text) => update({ keywords: text.split(',') }), {
    keepsTyped: true,
  });

  // Submits the keywords first, so that text still being typed isn't left unsaved when the alerts
  // are switched on or off.
  async function switchTo(isOn: boolean): Promise<void> {
    // A tap on the switch leaves the focus in the field.
    field.onSubmitEditing();
    // The order of the test matters: switching off passes at once, without a permission question.
    // When consent is refused, nothing is stored and the switch keeps its old position.
    if (!isOn || (await askConsent())) await update({ enabled: isOn });
  }

  return (
    <SettingsGroup
      title="Bons plans et Bourse"
      hint={`Au plus ${DEALS_PER_DAY} alertes par jour, jamais la nuit, seulement pour les bons plans très bien notés (100° sur Dealabs ou −20 % chez un éditeur), et seulement quand Ivro est ouvert.`}
    >
      <List>
        <TickerSwitch />
        <SwitchRow
          title="Alertes bons plans"
          hint="Désactivées par défaut"
          disabled={!dealAlerts.supported}
          value={enabled}
          onChange={switchTo}
        />
        <View style={styles.keywords}>
          <Field
            label="Mots-clés"
            hint={`Séparés par des virgules, ${MAX_DEAL_KEYWORDS} au plus (ex. AirPods, PS5)`}
            placeholder="AirPods, PS5"
            enterKeyHint="done"
            {...field}
          />
        </View>
      </List>
    </SettingsGroup>
  );
}

function TickerSwitch() {
  const { services, refresh } = useApp();
  const { watchlist } = services.markets;
  // The adapter is a new object on each render. That doesn't cause repeated readings, because
  // `useStoredSetting` reloads on a refresh or a return to the page, not when its owner changes.
  const [ticker, update] = useStoredSetting(
    {
      settings: async () => ({ isOn: await watchlist.homeTicker() }),
      // Refreshes the app after the ticker is stored, so that the home page can take the change
      // into account. Until the first reading ends, the switch shows the default, off.
      setSettings: ({ isOn }) => watchlist.setHomeTicker(isOn).then(refresh),
    },
    { isOn: false },
  );
  return (
    <SwitchRow
      title="Marchés sur l’accueil"
      hint="Une bande de cours en haut de l’accueil"
      value={ticker.isOn}
      onChange={(isOn) => update({ isOn })}
    />
  );
}

const styles = StyleSheet.create({
  keywords: { paddingTop: space.s3, paddingHorizontal: space.s4 },
});
