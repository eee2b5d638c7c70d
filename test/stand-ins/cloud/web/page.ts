/*
 * Builds a French news article as one HTML string, with ad slots before, inside and after the
 * text. Style, script and picture are all inlined, so the article itself loads nothing more; the
 * requests that remain are those to ad and measuring hosts. `renderPage` puts the parts in order,
 * with `picture` and `ad` each making one element.
 */
import { type Motif, pictureAt, pictureUrl } from './pictures';
import type { Site } from './sites';

export type Page = {
  kicker: string;
  title: string;
  summary: string;
  paragraphs: readonly string[];
  motif?: Motif;
};

type Link = { title: string; path: string };

/** The page asks real ad hosts, so that a blocker has work to do. This keeps those requests off the network. */
export const PAGE_POLICY = "default-src 'self' 'unsafe-inline' data:";

/**
 * `--brand` isn't set here: `renderPage` puts it on the root element, so one sheet serves every
 * site.
 */
const STYLE = `
  body { margin: 0; background: #fff; color: #1c1e24; font: 18px/1.6 Georgia, 'Noto Serif', serif }
  header { padding: 12px 20px; border-bottom: 3px solid var(--brand); color: var(--brand); font-size: 22px; font-weight: 700 }
  main { max-width: 680px; margin: auto; padding: 4px 20px 32px }
  h1 { margin: 6px 0 12px; font-size: 28px; line-height: 1.2 }
  h2, .kicker { margin: 22px 0 0; color: var(--brand); font: 700 13px system-ui, sans-serif; letter-spacing: .08em; text-transform: uppercase }
  .summary { color: #4a4f5c; font-size: 19px; line-height: 1.45 }
  .picture { width: 100%; aspect-ratio: 16 / 9; border-radius: 6px }
  nav a { display: block; padding: 12px 0; border-bottom: 1px solid #e3e5ea; color: inherit; font-weight: 700; line-height: 1.3; text-decoration: none }
  button { padding: 10px 18px; border: 1px solid var(--brand); border-radius: 20px; background: none; color: var(--brand); font: 600 15px system-ui, sans-serif }
  aside { margin: 18px 0; padding: 14px 18px; border-radius: 6px; color: #fff; font: 15px/1.35 system-ui, sans-serif }
  aside small { display: block; font-size: 11px; opacity: .8 }
  aside b { display: block; font-size: 20px }
  footer { padding: 20px; background: #f2f3f6; color: #5d6270; font: 13px system-ui, sans-serif; text-align: center }`;

/**
 * Runs at the end of the body, since the first line needs the button to exist: without it the
 * error would stop the script before its ad requests. The `catch` keeps a blocked fetch from
 * ending as an unhandled rejection.
 */
const SCRIPT = `
  document.querySelector('button').onclick = ({ target }) => { target.textContent = 'Enregistré'; };
  const tag = document.createElement('script');
  tag.src = 'https://securepubads.g.doubleclick.net/tag/js/gpt.js';
  document.head.appendChild(tag);
  fetch('https://ib.adnxs.com/ut/v3/prebid').catch(() => {});
  navigator.sendBeacon('https://sb.scorecardresearch.com/b');`;

/** A page as publishers make them: the text between ad slots, a button, and links to read on. */
export function renderPage(
  site: Site,
  { kicker, title, summary, paragraphs, motif }: Page,
  related: readonly Link[],
): string {
  // The first paragraph is split off so that the second ad can follow it. `paragraphs` must hold
  // at least one text, as `first` goes into the page as it is.
  const [first, ...others] = paragraphs.map((text) => `<p>${text}</p>`);
  return `<!doctype html><html lang="fr" style="--brand: ${site.color}"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${title} – ${site.name}</title>
<style>${STYLE}</style></head><body><header>${site.name}</header><main>
${ad('class="ad-banner"', '#0b6bcb, #19b5a5', 'La fibre à 19,99 € par mois', 'Sans engagement, avec Lumio.')}
<article><p class="kicker">${kicker}</p><h1>${title}</h1><p class="summary">${summary}</p>
${motif ? picture(motif, title) : ''}${first}
${ad('id="div-gpt-ad-1" class="ad-slot"', '#e2531a, #e0a100', 'Le soleil dès 39 €', 'Vingt destinations avec Air Azur.')}
${others.join('')}<button>Lire plus tard</button></article>
${ad('id="taboola-below-article"', '#5b34c9, #c21f6b', 'Cette astuce divise votre facture par deux', 'Les fournisseurs la détestent.')}
<nav><h2>À lire aussi</h2>${related.map((link) => `<a href="${link.path}">${link.title}</a>`).join('')}</nav>
<img hidden alt="" src="https://ad.doubleclick.net/pixel.gif"></main>
<footer>${site.name} est un site fictif : tout y est inventé.</footer><script>${SCRIPT}</script></body></html>`;
}

function picture(motif: Motif, title: string): string {
  // Goes through the picture's own address, so the page shows the same drawing that `pictureUrl`
  // leads to for this motif and title.
  const svg = pictureAt(new URL(pictureUrl(motif, title)).pathname) ?? '';
  // A data URI fits the `data:` source in `PAGE_POLICY`, whereas an image from the pictures host
  // would be refused. The base64 form spares escaping the quotes and `#` signs of the SVG.
  return `<img class="picture" alt="" src="data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}">`;
}

/**
 * `marks` is written straight into the tag as attributes, the id or class by which a blocker can
 * know the slot. `colors` has to be a comma-separated list, because it completes the
 * `linear-gradient`.
 */
function ad(marks: string, colors: string, claim: string, line: string): string {
  return `<aside ${marks} style="background: linear-gradient(120deg, ${colors})"><small>Publicité</small><b>${claim}</b>${line}</aside>`;
}
