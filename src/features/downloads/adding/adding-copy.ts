/*
 * Holds the French wording for adding downloads: the rules read before the first one, and the
 * message that tells how an attempt ended.
 */
import { counted } from '@/core/base';
import { type DownloadPolicy, type EnqueueResult, formatBytes } from '@/core/downloads';

/**
 * With `afterWatching` on and `afterDays` at 14, the last sentence names both moments, joined by «
 * ou ». A null or zero `afterDays` drops out in the filter, and with neither moment left the
 * sentence says that nothing is removed automatically.
 */
export function rulesLines({ wifiOnly, afterWatching, afterDays }: DownloadPolicy): string[] {
  const moments = [
    afterWatching && '24 h après la fin du film ou de l’épisode',
    afterDays && `${afterDays} jours après le téléchargement`,
  ].filter(Boolean);
  // The order is fixed: the icons beside these sentences are picked by index.
  return [
    'Les fichiers restent dans Ivro : ils ne vont ni dans Photos ni dans Fichiers, et ne se partagent pas.',
    wifiOnly
      ? 'Les téléchargements attendent le Wi-Fi. Vous pouvez changer cela dans Réglages.'
      : 'Les téléchargements utilisent aussi les données mobiles.',
    'Votre abonnement n’autorise souvent qu’un flux à la fois : un téléchargement se met en pause dès que vous lancez une lecture, puis reprend tout seul.',
    moments.length > 0
      ? `Pour libérer de l’espace, Ivro supprime ${moments.join(' ou ')}. Vous êtes prévenu la veille, et « Garder » met un titre à l’abri.`
      : 'Rien n’est supprimé automatiquement : pensez à faire de la place vous-même.',
  ];
}

export function enqueueMessage(result: EnqueueResult): string {
  const { added } = result;
  if (result.ok) {
    if (added === 0) return 'Déjà dans vos téléchargements.';
    return added === 1 ? 'Ajouté à vos téléchargements.' : `${added} épisodes ajoutés à vos téléchargements.`;
  }
  // A failure can come after some items went in, so their count leads: two added before the quota
  // ran out gives « 2 ajoutés. Espace de téléchargement plein ».
  const prefix = added > 0 ? `${counted(added, 'ajouté')}. ` : '';
  // Not every failure carries `missingBytes`. Without it, or at zero, the sentence simply names no
  // amount.
  const missingBytes = 'missingBytes' in result ? result.missingBytes : 0;
  const missing = missingBytes ? ` : il manque ${formatBytes(missingBytes)}` : '';
  switch (result.reason) {
    case 'quota':
      return `${prefix}Espace de téléchargement plein${missing}. Supprimez un téléchargement ou agrandissez l’espace dans Réglages.`;
    case 'space':
      return `${prefix}Pas assez de place sur l’appareil${missing}.`;
    case 'unplayable':
      return `${prefix}Ce titre n’a pas de fichier qu’Ivro peut garder hors connexion.`;
    case 'unavailable':
      return `${prefix}Ce titre n’est pas disponible pour le moment.`;
    case 'unsupported':
      return 'Les téléchargements ne sont pas disponibles sur cet appareil.';
  }
}
