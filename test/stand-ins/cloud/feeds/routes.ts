import { type Routes, refusal } from '@test/stand-ins/cloud/route';
import { eventsDocument } from './events';
import { marketsDocument } from './markets';
import { newsDocument, verticalsDocument } from './news';

/** The feeds depend on the clock alone. To serve a document of your own, hand it to `misbehave`. */
export const FEED_ROUTES: Routes = {
  'GET /v1/news': ({ query, now }) => {
    const document = query.get('topics') === 'tech,deals' ? verticalsDocument : newsDocument;
    return { json: document(query.get('edition') ?? 'fr', now) };
  },
  'GET /v1/markets': ({ now }) => ({ json: marketsDocument(now) }),
  'GET /v1/events': ({ query, now }) => {
    const numberOf = (name: string) => Number.parseFloat(query.get(name) ?? '');
    const [lat, lng, radiusKm] = [numberOf('lat'), numberOf('lng'), numberOf('radiusKm')];
    if (Number.isNaN(lat + lng + radiusKm)) return refusal(400, 'bad_request');
    return { json: eventsDocument({ lat, lng }, radiusKm, now) };
  },
};
