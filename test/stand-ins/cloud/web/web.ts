/*
 * Turns a request path into a picture, an HTML page or a 404. When the module loads, the entries
 * of every feed are brought into the one Page form, grouped by section, so that stories, deals,
 * shows and alerts share a renderer. No page is stored under an address: pageAt compares the slug
 * in the path with the slug of each title, so both sides must go through slugOf. The sections are
 * only read after loading.
 */
import { type Answer, statusAnswer } from '@test/stand-ins/answer';
import { DEALS } from '@test/stand-ins/cloud/feeds/deals';
import {
  BREAKING_STORIES,
  REGIONAL_STORIES,
  STORIES,
  type StoryText,
} from '@test/stand-ins/cloud/feeds/news-stories';
import { MATCH_DAY, SHOWS } from '@test/stand-ins/cloud/feeds/shows';
import { TECH_STORIES } from '@test/stand-ins/cloud/feeds/tech-stories';
import { WORLD_ALERTS } from '@test/stand-ins/cloud/feeds/world-alerts';
import { cycleThrough } from '@test/stand-ins/random';
import { PAGE_POLICY, type Page, renderPage } from './page';
import { pictureAt } from './pictures';
import { pagePath, SITES, slugOf } from './sites';

/**
 * Follows the story's own detail, so a news page has three paragraphs.
 */
const NEWS_CLOSING = [
  'Sur place, les réactions sont partagées entre prudence et impatience. Plusieurs des personnes interrogées rappellent que le sujet occupe les conversations depuis des mois, et que les prochaines semaines diront beaucoup de la suite.',
  'Un nouveau point est attendu dans les jours qui viennent. Notre rédaction suit ce dossier et mettra cet article à jour dès que de nouveaux éléments seront connus.',
];
const TECH_CLOSING = [
  'Ces promesses restent à vérifier dans la durée : les chiffres annoncés viennent de mesures en laboratoire, souvent plus flatteuses que l’usage quotidien.',
  'La concurrence ne devrait pas tarder à répondre. Nous y reviendrons dans un dossier complet, mesures à l’appui.',
];
/**
 * The whole body of a deal's page, which has no detail of its own.
 */
const DEAL_TERMS = [
  'La livraison est offerte, à domicile ou en point relais. Le produit est neuf et garanti deux ans, et peut être renvoyé sous trente jours.',
  'L’offre vaut dans la limite des stocks. D’après les membres, c’est le prix le plus bas relevé depuis six mois.',
];
const SHOW_TERMS = [
  'Les portes ouvrent une heure avant le début. Le billet se présente sur téléphone ou sur papier ; un vestiaire et une petite restauration sont proposés sur place.',
  'Les emplacements pour les personnes à mobilité réduite se réservent auprès de la salle.',
];
const ALERT_ADVICE = [
  'Ce bulletin est établi automatiquement, puis relu par un analyste. Les valeurs peuvent être révisées dans les heures qui suivent.',
  'Si vous vous trouvez dans la zone, suivez les consignes des autorités locales.',
];

/** Pages of one section link to each other. */
const SECTIONS: Page[][] = [
  [...BREAKING_STORIES, ...STORIES, ...REGIONAL_STORIES.values()].map((story) =>
    storyPage(story, 'Actualité', NEWS_CLOSING),
  ),
  TECH_STORIES.map((story) => storyPage(story, 'Tech', TECH_CLOSING)),
  DEALS.map(({ title, merchant = 'le fabricant', motif }) => ({
    kicker: 'Bon plan',
    title,
    summary: `Une offre repérée chez ${merchant} par la communauté.`,
    paragraphs: DEAL_TERMS,
    motif,
  })),
  [...SHOWS, MATCH_DAY].map(({ title, summary, motif }) => ({
    kicker: 'Billetterie',
    title,
    summary,
    paragraphs: SHOW_TERMS,
    motif,
  })),
  WORLD_ALERTS.map(({ title, place }) => ({
    kicker: 'Bulletin',
    title,
    summary: place,
    paragraphs: ALERT_ADVICE,
  })),
];

/** The pictures and pages that the feeds link to. They need no key. */
export function webAnswer(path: string): Answer {
  // Pictures are tried first; whatever pictureAt does not know is then looked up as a page.
  const picture = pictureAt(path);
  // A picture may be kept for a day, which is 86,400 seconds.
  if (picture)
    return { type: 'image/svg+xml', headers: { 'cache-control': 'max-age=86400' }, body: [picture] };
  const page = pageAt(path);
  // An unknown site, an unknown title and a path of another form all end here.
  if (!page) return statusAnswer(404);
  return {
    type: 'text/html; charset=utf-8',
    headers: { 'content-security-policy': PAGE_POLICY },
    body: [page],
  };
}

function pageAt(path: string): string | undefined {
  // The first segment is the site's key in SITES, not its id. A path that does not match leaves an
  // empty name, which no site has.
  const [, siteName = '', slug] = /^\/pages\/(\w+)\/([\w-]+)$/.exec(path) ?? [];
  // The map holds only the table's own keys. Indexing SITES directly would also find inherited
  // names such as "constructor".
  const site = new Map(Object.entries(SITES)).get(siteName);
  if (!site) return undefined;
  for (const pages of SECTIONS) {
    // The first match wins, in the order of SECTIONS. A slug keeps only eight words, so titles
    // that begin with the same eight lead to the same page.
    const index = pages.findIndex(({ title }) => slugOf(title) === slug);
    if (index < 0) continue;
    // The next three pages, going on from the start after the last: in a section of ten, page 8
    // links to 9, 0 and 1. A section needs four pages, or a page would link to itself.
    const related = [1, 2, 3].map((step) => {
      const { title } = cycleThrough(pages, index + step);
      // Links keep the requested site, so the reader stays there. Which site a page belongs to is
      // not checked: every title opens under every site.
      return { title, path: pagePath(siteName, title) };
    });
    return renderPage(site, cycleThrough(pages, index), related);
  }
  return undefined;
}

function storyPage({ title, summary, detail, motif }: StoryText, kicker: string, closing: string[]): Page {
  return { kicker, title, summary, paragraphs: [detail, ...closing], motif };
}
