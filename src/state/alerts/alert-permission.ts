/*
 * Holds the texts around the notification permission and the dialogue that obtains it.
 * `askForAlertPermission` reads the permission first, then returns at once, explains and lets the
 * system ask, or offers the settings after a refusal. It gives true only for a granted permission;
 * before a false, the user has either declined the explanation or seen a toast.
 */
import type { AlertsService } from '@/core/interests';
import type { ConfirmDialog, Toast } from '@/ui';

export const ALERT_COPY = {
  explainTitle: 'Être alerté au coup d’envoi',
  explain: 'Ivro peut vous prévenir dix minutes avant le début de vos matchs et émissions préférés.',
  explainAccept: 'Continuer',
  later: 'Plus tard',
  deniedAndroid: 'Alertes désactivées : activez-les dans Paramètres › Applications › Ivro › Notifications.',
  openSettingsTitle: 'Notifications désactivées',
  openSettings: 'Ouvrir les réglages',
  unsupported: 'Les alertes ne sont pas encore disponibles sur cet appareil.',
};

/**
 * It is spread into the confirm dialog as it is, so its keys must be those the dialog expects.
 */
export type AlertExplanation = { title: string; message: string };

/** What is said before the system asks, by the kind of alert that needs its permission. */
export const ALERT_EXPLANATIONS = {
  kickOff: { title: ALERT_COPY.explainTitle, message: ALERT_COPY.explain },
  personal: {
    title: 'Être prévenu de vos nouveautés',
    message:
      'Ivro peut vous prévenir quand un épisode de vos séries ou un titre de vos envies arrive, deux fois par jour au plus.',
  },
  news: {
    title: 'Être alerté des infos',
    message:
      'Ivro peut vous prévenir des alertes info et des catastrophes dans le monde, pendant qu’il est ouvert.',
  },
  deals: {
    title: 'Être alerté des bons plans',
    message:
      'Ivro peut vous prévenir quand un bon plan très bien noté correspond à vos mots-clés, pendant qu’il est ouvert.',
  },
} satisfies Record<string, AlertExplanation>;

export type PermissionDialogue = {
  alerts: Pick<AlertsService, 'supported' | 'permission' | 'ensurePermission'>;
  confirm: ConfirmDialog;
  toast: Toast;
  /** Null on a host without a settings page for the app. */
  openSettings: (() => Promise<void>) | null;
  explain?: AlertExplanation;
};

/** Says why before the system asks, since Android asks only once or twice. */
export async function askForAlertPermission(dialogue: PermissionDialogue): Promise<boolean> {
  const { alerts, confirm, toast, openSettings } = dialogue;
  const { explainAccept, later: cancel, deniedAndroid, openSettingsTitle } = ALERT_COPY;
  if (!alerts.supported) {
    toast(ALERT_COPY.unsupported, 'error');
    return false;
  }
  const permission = await alerts.permission();
  if (permission === 'granted') return true;

  if (permission === 'undetermined') {
    const explain = dialogue.explain ?? ALERT_EXPLANATIONS.kickOff;
    // Declining here leaves the system's own question unasked, so it can still be put another
    // time.
    if (!(await confirm({ ...explain, accept: explainAccept, cancel }))) return false;
    const isGranted = (await alerts.ensurePermission()) === 'granted';
    if (!isGranted) toast(deniedAndroid, 'error');
    return isGranted;
  }

  // The toast comes first and on its own, so a host without a settings page still says why nothing
  // will be sent.
  toast(deniedAndroid, 'error');
  const offer = { title: openSettingsTitle, message: deniedAndroid, accept: ALERT_COPY.openSettings, cancel };
  // The answer is false even once the settings were opened: the permission isn't read again here,
  // and a change made there counts at the next call.
  if (openSettings && (await confirm(offer))) await openSettings();
  return false;
}
