import type { IconName } from '@/ui';

export type MoreEntry = { label: string; hint?: string; icon: IconName; to: string };

/** The destinations that have no button in the dock. */
export function moreEntries(state: { canDownload: boolean; sourceAlert: boolean }): MoreEntry[] {
  const entries: MoreEntry[] = [
    { label: 'Actus', hint: 'Infos, réseaux, alertes', icon: 'globe', to: '/actus' },
    { label: 'Pronostics', hint: 'Entre amis, gratuit', icon: 'user', to: '/pronostics' },
    { label: 'Téléchargements', hint: 'Sans internet', icon: 'download', to: '/downloads' },
    { label: 'Sources', hint: state.sourceAlert ? 'À vérifier' : undefined, icon: 'src', to: '/sources' },
    { label: 'Mode salon', hint: 'Ambiance', icon: 'sparkles', to: '/salon' },
    { label: 'Historique', icon: 'clock', to: '/library?tab=history' },
    { label: 'Réglages', icon: 'gear', to: '/settings' },
  ];
  return entries.filter(({ to }) => state.canDownload || to !== '/downloads');
}
