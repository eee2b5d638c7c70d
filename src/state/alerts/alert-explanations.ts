import { type AlertExplanation, KICK_OFF_EXPLANATION } from './alert-permission';

/** What is said before the system asks, by the kind of alert that needs its permission. */
export const ALERT_EXPLANATIONS = {
  kickOff: KICK_OFF_EXPLANATION,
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
