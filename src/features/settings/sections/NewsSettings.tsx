/*
 * Controls the news alerts and links to the news page. One stored `mode` drives everything: the
 * switch moves it between off and on, and the tiles choose which kind of alert is sent. Switching
 * on asks for permission first. Each stored change is followed by a poll of the alerts service.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { NEWS_ALERTS_OFF } from '@/core/cloud';
import { NEWS_ALERTS_HINT } from '@/features/news';
import { useAlertConsent } from '@/features/settings/useAlertConsent';
import { useStoredSetting } from '@/features/settings/useStoredSetting';
import { ALERT_EXPLANATIONS, useApp } from '@/state';
import { ActionRow, List, SettingsGroup, SwitchRow, space, Tile } from '@/ui';

const UNSUPPORTED = 'Les notifications ne sont pas encore disponibles sur cet appareil.';

/**
 * The ids are the very values saved as `mode`, and `as const` keeps them as literal types so that
 * they fit it. Off isn't listed, because the switch above the tiles covers it. Everything but the
 * id is spread onto the tile.
 */
const MODES = [
  {
    id: 'breaking',
    title: 'Breaking news seulement',
    sub: 'Ce que plusieurs rédactions annoncent en même temps, séismes et catastrophes majeurs',
  },
  {
    id: 'top',
    title: 'Top actus (3 par jour max)',
    sub: 'Les alertes, plus l’info principale du moment, trois fois par jour au plus',
  },
] as const;

export function NewsSettings() {
  const { newsAlerts } = useApp().services;
  const askConsent = useAlertConsent(ALERT_EXPLANATIONS.news);
  // Changes are merged one level deep, so a change to `quietHours` has to carry the whole object.
  // That is why the quiet hours switch spreads the default hours and sets `enabled` over them.
  const [{ mode, quietHours }, update] = useStoredSetting(newsAlerts, NEWS_ALERTS_OFF, () =>
    newsAlerts.poll(),
  );
  // Derived from `mode` instead of being stored, so the two can't disagree. Quiet hours and the
  // tiles are rendered just while this is true.
  const isOn = mode !== 'off';

  // Switching off needs no permission. Switching on saves nothing if consent is refused, so the
  // mode stays off and the switch with it. It starts from `breaking` each time, even if `top` was
  // selected before the alerts were turned off.
  async function switchTo(wantsAlerts: boolean): Promise<void> {
    if (!wantsAlerts) await update({ mode: 'off' });
    else if (await askConsent()) await update({ mode: 'breaking' });
  }

  return (
    <SettingsGroup title="Actus" hint={newsAlerts.supported ? NEWS_ALERTS_HINT : UNSUPPORTED}>
      <List>
        <ActionRow
          icon="globe"
          label="Ouvrir les actus"
          title="Actus"
          hint="À la une, monde, sport, réseaux et alertes dans le monde, en français"
          onPress={() => router.navigate('/actus')}
        />
        <SwitchRow
          title="Alertes info"
          hint="Désactivées par défaut"
          disabled={!newsAlerts.supported}
          value={isOn}
          onChange={switchTo}
        />
        {isOn && (
          <SwitchRow
            title="Heures calmes"
            hint="Rien de 23 h à 8 h, sauf une alerte rouge dans le monde"
            value={quietHours.enabled}
            onChange={(enabled) => update({ quietHours: { ...NEWS_ALERTS_OFF.quietHours, enabled } })}
          />
        )}
      </List>
      {isOn && (
        <View role="radiogroup" style={styles.modes}>
          {MODES.map(({ id, ...face }) => (
            <Tile
              key={id}
              trailingCheck
              {...face}
              selected={id === mode}
              onPress={() => update({ mode: id })}
            />
          ))}
        </View>
      )}
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  modes: { gap: space.s2, marginTop: space.s3 },
});
