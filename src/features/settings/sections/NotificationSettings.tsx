/*
 * Gathers the switches for goal, episode and wish alerts, and opens the sheet with the latest
 * notifications. Goal alerts and personal alerts belong to two services, so each has its own
 * stored setting. Turning on a personal alert may first ask for permission, then saves the choice
 * and runs the personal alerts. Goal alerts are saved directly.
 */
import { useState } from 'react';
import { counted } from '@/core/base';
import { LIVE_ALERTS_DEFAULT, PERSONAL_ALERTS_OFF, type PersonalAlertSettings } from '@/core/notices';
import { NotificationsSheet, useInbox } from '@/features/inbox';
import { useAlertConsent } from '@/features/settings/useAlertConsent';
import { useStoredSetting } from '@/features/settings/useStoredSetting';
import { ALERT_EXPLANATIONS, useApp } from '@/state';
import { ActionRow, List, SettingsGroup, SwitchRow } from '@/ui';

export function NotificationSettings() {
  const { liveAlerts, personalAlerts } = useApp().services;
  const { unread } = useInbox();
  const askConsent = useAlertConsent(ALERT_EXPLANATIONS.personal);
  const [isInboxShown, setInboxShown] = useState(false);
  // No permission is asked and nothing is run after a save here, unlike for the personal alerts
  // below.
  const [live, updateLive] = useStoredSetting(liveAlerts, LIVE_ALERTS_DEFAULT);
  // The callback runs the personal alerts after each stored change, including one that turns an
  // alert off.
  const [personal, updatePersonal] = useStoredSetting(personalAlerts, PERSONAL_ALERTS_OFF, () =>
    personalAlerts.run(),
  );

  // Returns the value and handler for one personal alert, ready to spread onto a row. For
  // `episodes`, it shows `personal.episodes` and saves `{ episodes: true }` when turned on, which
  // leaves `envies` as stored.
  const personalSwitch = (name: keyof PersonalAlertSettings) => ({
    value: personal[name],
    async onChange(isOn: boolean) {
      // Whatever the answer: without the permission, these alerts still reach the inbox.
      if (isOn && personalAlerts.supported) await askConsent();
      // Reached after a refusal too, since `askConsent` gives false instead of rejecting. The wait
      // also means that the switch moves once the permission question is settled.
      await updatePersonal({ [name]: isOn });
    },
  });

  return (
    <SettingsGroup
      title="Notifications"
      hint="Deux notifications par jour au plus pour vos séries et vos envies. Jamais de contenu adulte."
    >
      <List>
        <ActionRow
          icon="bell"
          title="Dernières notifications"
          hint={unread > 0 ? counted(unread, 'nouvelle') : 'Les 30 dernières alertes'}
          onPress={() => setInboxShown(true)}
        />
        <SwitchRow
          title="Buts de vos matchs"
          hint="Un bandeau « But ! » pendant que vous regardez autre chose, pour vos clubs, vos compétitions et les matchs ouverts aujourd’hui"
          value={live.goals}
          onChange={(goals) => updateLive({ goals })}
        />
        <SwitchRow
          title="Nouveaux épisodes"
          hint="Pour les séries que vous avez commencées"
          {...personalSwitch('episodes')}
        />
        <SwitchRow
          title="Vos envies arrivées"
          hint="Un film ou une série qui correspond à vos envies vient d’arriver"
          {...personalSwitch('envies')}
        />
      </List>
      <NotificationsSheet visible={isInboxShown} onClose={() => setInboxShown(false)} />
    </SettingsGroup>
  );
}
