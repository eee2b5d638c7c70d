/*
 * Chooses the buttons of a download's card from where the download stands, each with a short
 * visible label and a longer spoken one that names the title. The last button is a removal in
 * every status, and the one before it is what fits the moment: keep, pause, resume or retry.
 * Nothing runs here, as the action names are carried out by useDownloadActions.
 */
import { withDe } from '@/core/base';
import type { ButtonVariant, IconName } from '@/ui';
import type { CardFace } from './card-face';
import type { CardAction } from './useDownloadActions';

export type CardButton = {
  action: CardAction;
  label: string;
  spoken: string;
  icon: IconName;
  variant?: ButtonVariant;
  selected?: boolean;
};

type Standing = Pick<CardFace, 'title' | 'status' | 'kept' | 'isHeldBack'>;

export function cardButtons({ title, status, kept, isHeldBack }: Standing): CardButton[] {
  const ofIt = `le téléchargement ${withDe(title)}`;
  const cancel = removal('Annuler', `Annuler ${ofIt}`);
  const erase = removal('Supprimer', `Supprimer ${title} de l’appareil`);
  switch (status) {
    case 'completed':
      return [keeping(title, kept), erase];
    case 'downloading':
    case 'queued':
      // Covers both statuses above: a queued download held for the Wi-Fi offers Annuler alone,
      // with no Pause.
      if (isHeldBack) return [cancel];
      return [{ action: 'pause', label: 'Pause', spoken: `Mettre en pause ${ofIt}`, icon: 'pause' }, cancel];
    case 'paused':
      return [{ action: 'resume', label: 'Reprendre', spoken: `Reprendre ${ofIt}`, icon: 'play' }, cancel];
    case 'failed':
      return [{ action: 'retry', label: 'Réessayer', spoken: `Réessayer ${ofIt}`, icon: 'refresh' }, erase];
    case 'expired':
      return [
        { action: 'retry', label: 'Télécharger', spoken: `Télécharger ${title} à nouveau`, icon: 'download' },
        removal('Retirer', `Retirer ${title} de la liste`),
      ];
  }
}

function keeping(title: string, kept: boolean): CardButton {
  return {
    action: 'keep',
    label: kept ? 'Gardé' : 'Garder',
    spoken: kept
      ? `${title} est gardé : il ne sera pas supprimé. Ne plus le garder`
      : `Garder ${title}, pour qu’il ne soit pas supprimé`,
    icon: 'star',
    variant: kept ? 'light' : 'line',
    selected: kept,
  };
}

/**
 * Annuler, Supprimer and Retirer all carry the same 'remove' action and differ only in wording.
 */
function removal(label: string, spoken: string): CardButton {
  return { action: 'remove', label, spoken, icon: 'trash', variant: 'danger' };
}
