/*
 * Shows the download rules and lets the user change them. Values come from `useDownloads`, and
 * each control sends just the field it changes to the downloads service, so no second copy of the
 * settings is kept here. A failed save is reported rather than thrown at the control. Quotas are
 * offered in gigabytes but stored in bytes, and null stands for the automatic quota.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import {
  type DownloadPolicy,
  EXPIRY_DAY_CHOICES,
  effectiveQuota,
  formatBytes,
  GB,
  QUOTA_CHOICES_GB,
} from '@/core/downloads';
import { spaceLine, useDownloads } from '@/features/downloads';
import { ChoiceRow } from '@/features/settings/ChoiceRow';
import { useApp, useFailureReport } from '@/state';
import { ActionRow, List, SettingsGroup, SwitchRow, space, T } from '@/ui';

/**
 * These values are gigabytes, while the policy holds bytes. A choice of 5 would be saved as `5 *
 * GB`, then shown by dividing by `GB` and rounding back to 5. null skips both conversions, because
 * multiplying it would give 0 instead of the automatic quota.
 */
const QUOTAS = QUOTA_CHOICES_GB.map((value) => ({
  label: value === null ? 'Automatique' : `${value} Go`,
  value,
}));
/**
 * Days are stored as they are, so these values need no conversion. null means that no title
 * expires by age.
 */
const EXPIRIES = EXPIRY_DAY_CHOICES.map((value) => ({
  label: value === null ? 'Jamais' : `${value} jours`,
  value,
}));

export function DownloadSettings() {
  const { downloads } = useApp().services;
  const report = useFailureReport();
  const { settings, usedBytes, quotaBytes, freeBytes } = useDownloads();
  // This has to stay below the hooks: React needs the same hooks to run on each render, whatever
  // the platform supports.
  if (!downloads.supported) return null;

  // Works out what the automatic quota would give right now, even when a fixed size is chosen.
  // Overriding `quotaBytes` with null in a copy does that without touching the real settings, so
  // the hint can quote the figure before the user switches to it.
  const automaticBytes = effectiveQuota({ ...settings, quotaBytes: null }, freeBytes, usedBytes);
  const update = (change: Partial<DownloadPolicy>) =>
    downloads.setSettings(change).catch(report('setting_not_saved'));

  return (
    <SettingsGroup
      title="Téléchargements"
      hint="Regardez sans internet. Les fichiers restent dans Ivro, jamais dans Photos ni dans Fichiers, et Ivro vous prévient avant d’en supprimer."
    >
      <List>
        <ActionRow
          icon="download"
          label="Ouvrir mes téléchargements"
          title="Mes téléchargements"
          hint={spaceLine(usedBytes, quotaBytes, freeBytes)}
          onPress={() => router.navigate('/downloads')}
        />
        <SwitchRow
          title="Wi-Fi uniquement"
          label="Télécharger seulement en Wi-Fi"
          hint="Les téléchargements attendent le Wi-Fi pour ne pas user vos données mobiles. Avec un VPN, Ivro ne peut pas reconnaître le Wi-Fi : désactivez ce réglage."
          value={settings.wifiOnly}
          onChange={(wifiOnly) => update({ wifiOnly })}
        />
        <ChoiceRow
          title="Espace réservé aux téléchargements"
          hint={`Automatique : le plus petit de 8 Go ou 20 % de la place libre (aujourd’hui ${formatBytes(automaticBytes)}).`}
          choices={QUOTAS}
          value={settings.quotaBytes === null ? null : Math.round(settings.quotaBytes / GB)}
          onChange={(size) => update({ quotaBytes: size === null ? null : size * GB })}
        />
        <SwitchRow
          title="Supprimer 24 h après le visionnage"
          label="Supprimer 24 heures après le visionnage"
          hint="Un film ou un épisode vu en entier est supprimé le lendemain pour libérer de la place."
          value={settings.afterWatching}
          onChange={(afterWatching) => update({ afterWatching })}
        />
        <ChoiceRow
          title="Supprimer après un certain temps"
          hint="Compté depuis la fin du téléchargement. « Garder » met un titre à l’abri."
          choices={EXPIRIES}
          value={settings.afterDays}
          onChange={(afterDays) => update({ afterDays })}
        />
      </List>
      <T variant="smallMeta" muted style={styles.note}>
        Dans tous les cas, vous êtes prévenu la veille, et un résumé s’affiche à l’ouverture d’Ivro si quelque
        chose a été supprimé.
      </T>
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  note: { marginTop: space.s2, lineHeight: 17 },
});
