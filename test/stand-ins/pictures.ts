import { type Answer, statusAnswer } from './answer';
import { drawLogo } from './art/logo';
import { drawBackdrop, drawPoster, drawStill } from './art/poster';
import type { Offer, Work } from './offer';

const PICTURE_PATH = /^\/pictures\/(live|movie|series)-([1-9]\d*)(?:-(backdrop|\d+))?\.svg$/;

export type Shelf = 'live' | 'movie' | 'series';

/** The address of an item's logo or poster, of its backdrop, or of an episode's picture; empty when it has none. */
export function pictureUrlOf(
  origin: string,
  shelf: Shelf,
  item: Pick<Work, 'id' | 'picture'>,
  view?: 'backdrop' | number,
): string {
  return item.picture === 'missing'
    ? ''
    : `${origin}/pictures/${shelf}-${item.id}${view ? `-${view}` : ''}.svg`;
}

export function pictureAnswer(path: string, offer: Offer): Answer {
  const [, shelf, id, view] = PICTURE_PATH.exec(path) ?? [];
  const svg = shelf ? draw(offer, shelf, Number(id) - 1, view) : null;
  if (!svg) return statusAnswer(404);
  // A page that reads a picture's colours, or saves it, needs the first header.
  const headers = { 'access-control-allow-origin': '*', 'cache-control': 'max-age=600' };
  return { type: 'image/svg+xml', headers, body: [svg] };
}

function draw(offer: Offer, shelf: string, index: number, view: string | undefined): string | null {
  if (shelf === 'live') {
    const { picture, title, theme } = offer.live(index);
    return picture === 'drawn' ? drawLogo(title, theme) : null;
  }
  const work = shelf === 'movie' ? offer.film(index) : offer.series(index);
  if (work.picture !== 'drawn') return null;
  if (!view) return drawPoster(work, shelf === 'movie' ? 'film' : 'series');
  return view === 'backdrop' ? drawBackdrop(work) : drawStill(work, Number(view));
}
