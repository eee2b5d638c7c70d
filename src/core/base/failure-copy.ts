/*
 * Turns failure kinds into the French title, body and action label that the user reads.
 * `failureCopy` looks a kind up in one table, and `playbackFailureCopy` rewords that entry for
 * films and episodes. `miniPlayerErrorText` makes a single line of the result, or takes the title
 * of `autoRetryCopy` while something that had played is being retried.
 */
import type { FailureKind } from './errors';
import type { ItemKind } from './media';

export type FailureCopy = { title: string; body: string; action: string };

const LIVE_RETRY_TITLE = 'Reconnexion au direct…';
export const LIVE_RETRY_BODY =
  'La chaîne s’est interrompue. Ivro la relance tout seul, vous n’avez rien à faire.';

const RETRY = 'Réessayer';
export const RETRY_NOW = 'Réessayer maintenant';

/**
 * The `Record` type makes the compiler demand an entry for every failure kind. `failureCopy`
 * returns these very objects, so a rewording must spread them into a copy and leave the entry as
 * it is.
 */
const FAILURE_COPIES: Record<FailureKind, FailureCopy> = {
  'no-internet': {
    title: 'Vous êtes hors ligne',
    body: 'Le direct reprendra dès le retour du réseau.',
    action: RETRY,
  },
  'source-unavailable': {
    title: 'La source ne répond pas',
    body: 'Le serveur est peut-être momentanément indisponible. Vos chaînes déjà rangées restent disponibles.',
    action: RETRY,
  },
  'stream-unavailable': {
    title: 'Cette chaîne ne répond pas.',
    body: 'Elle est peut-être momentanément coupée par la source.',
    action: RETRY,
  },
  'epg-unavailable': {
    title: 'Le guide TV n’a pas pu être actualisé.',
    body: 'Les chaînes restent regardables.',
    action: RETRY,
  },
  'vod-unavailable': {
    title: 'Le fournisseur n’a renvoyé aucun film cette fois-ci.',
    body: 'Les films et séries déjà rangés restent disponibles. Actualisez plus tard.',
    action: 'Actualiser',
  },
  'replay-unavailable': {
    title: 'Ce replay n’est plus disponible chez votre fournisseur',
    body: 'Il a peut-être dépassé la durée d’archive de la chaîne. Le direct reste disponible.',
    action: RETRY,
  },
  'invalid-credentials': {
    title: 'Le serveur n’accepte pas cet identifiant ou ce mot de passe.',
    body: 'Vérifiez-les auprès de votre fournisseur.',
    action: 'Modifier les identifiants',
  },
  'invalid-playlist': {
    title: 'Ivro ne parvient pas à lire cette playlist',
    body: 'Le fichier ne ressemble pas à une liste de chaînes. Vérifiez le lien auprès de votre fournisseur.',
    action: 'Modifier le lien',
  },
  storage: {
    title: 'Ivro n’a pas pu enregistrer vos données',
    body: 'L’espace de stockage de cet appareil est peut-être plein. Libérez de la place, puis réessayez.',
    action: RETRY,
  },
  unexpected: { title: 'Un problème est survenu', body: 'Réessayez dans un instant.', action: RETRY },
};

export function failureCopy(kind: FailureKind): FailureCopy {
  // An own-property check, because a plain lookup of "constructor" would find what objects inherit
  // and return it as copy.
  if (!Object.hasOwn(FAILURE_COPIES, kind)) throw new Error(`Unknown failure kind ${String(kind)}`);
  return FAILURE_COPIES[kind];
}

/** The default texts are about live television; films and episodes get their own wording. */
export function playbackFailureCopy(kind: FailureKind, item?: ItemKind | null): FailureCopy {
  const copy = failureCopy(kind);
  // A missing item counts as live here.
  if (!item || item === 'live') return copy;
  if (kind === 'no-internet') return { ...copy, body: 'La lecture reprendra dès le retour du réseau.' };
  // The remaining kinds read the same whatever was playing: "storage" on a film keeps its entry.
  if (kind !== 'stream-unavailable') return copy;
  return {
    ...copy,
    title: item === 'movie' ? 'Ce film ne répond pas.' : 'Cet épisode ne répond pas.',
    body: 'La source ne le diffuse pas pour le moment. Réessayez plus tard.',
  };
}

/**
 * Without an item this gives the general wording, whereas `playbackFailureCopy` gives the live
 * one.
 */
export function autoRetryCopy(item?: ItemKind | null): Omit<FailureCopy, 'action'> {
  if (item === 'live') return { title: LIVE_RETRY_TITLE, body: LIVE_RETRY_BODY };
  return {
    title: 'Reprise de la lecture…',
    body: 'La lecture s’est interrompue. Ivro la relance tout seul, là où elle s’était arrêtée.',
  };
}

/** What never played wasn't interrupted: a retry that is under way doesn't change what is said of it. */
export function miniPlayerErrorText(
  kind?: FailureKind | null,
  item?: ItemKind | null,
  isRetrying = false,
  hasPlayed = true,
): string {
  // The kind plays no part here: "storage" on live television gives "Reconnexion au direct…
  // Réessayer maintenant".
  if (isRetrying && hasPlayed) return `${autoRetryCopy(item).title} ${RETRY_NOW}`;
  const { title } = playbackFailureCopy(kind ?? 'stream-unavailable', item);
  // Some titles end with a full stop and others don't. "Vous êtes hors ligne" gets one before
  // "Réessayer", and "Ce film ne répond pas." doesn't get a second.
  return `${title.endsWith('.') ? title : `${title}.`} ${isRetrying ? RETRY_NOW : RETRY}`;
}
