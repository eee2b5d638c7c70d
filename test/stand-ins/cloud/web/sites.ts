import { fold } from '@/core/base';
import { PICTURES_HOST } from './pictures';

export type Site = { id: string; name: string; host: string; color: string };

/** The invented newsrooms, shops and ticket offices that the feeds link to. */
export const SITES = {
  courrier: site('Le Courrier du Matin', '#b3202c'),
  fil: site('Fil Info', '#d97a00'),
  meridien: site('Méridien', '#14509b'),
  regions: site('L’Écho des Régions', '#1f7a4d'),
  tribune: site('Tribune Sport', '#d4281c'),
  wire: site('Northern Wire', '#30343f'),
  octet: site('Octet', '#6a35d6'),
  labo: site('Le Labo Numérique', '#007f8c'),
  circuit: site('Circuit Weekly', '#c21f6b'),
  altair: site('Altaïr Newsroom', '#20242e'),
  filons: site('Les Bons Filons', '#e2531a'),
  billets: site('Premier Rang', '#8a1fb0'),
  vigie: site('Vigie Planète', '#0d5c7a'),
};

export type SiteName = keyof typeof SITES;

/** The host names to lead to the cloud stand-in. */
export const CLOUD_WEB_HOSTS = [PICTURES_HOST, ...Object.values(SITES).map(({ host }) => host)];

/** The path repeats the site, since a request that was led here no longer names its host. */
export function pageUrl(name: SiteName, title: string): string {
  return `https://${SITES[name].host}${pagePath(name, title)}`;
}

export function pagePath(name: string, title: string): string {
  return `/pages/${name}/${slugOf(title)}`;
}

export function slugOf(text: string): string {
  return (
    fold(text)
      .match(/[a-z0-9]+/g)
      ?.slice(0, 8)
      .join('-') ?? ''
  );
}

function site(name: string, color: string): Site {
  const id = slugOf(name);
  return { id, name, host: `www.${id}.example`, color };
}
