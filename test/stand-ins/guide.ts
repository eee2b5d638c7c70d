/*
 * Turns an offer's guide into XMLTV text, piece by piece as the reader pulls. The channels come
 * before the programmes, so the guide is asked for twice, with the same size and time.
 */
import { Content } from './content';
import { escapeXml } from './escape-xml';
import type { GuideSize, Offer } from './offer';

/** The XMLTV text, an element at a time; a programme of the regular content takes about 450 bytes. */
export function* guideParts(size: GuideSize, now: number, offer: Offer = new Content(0)): Generator<string> {
  yield '<?xml version="1.0" encoding="UTF-8"?>\n<tv generator-info-name="stand-in">\n';
  for (const { tvgId, name } of offer.guide(size, now)) {
    yield `<channel id="${tvgId}"><display-name>${escapeXml(name)}</display-name></channel>\n`;
  }
  for (const { tvgId, programmes } of offer.guide(size, now)) {
    for (const { start, stop, title, category, description } of programmes()) {
      yield `<programme start="${stamp(start)}" stop="${stamp(stop)}" channel="${tvgId}">` +
        `<title lang="fr">${escapeXml(title)}</title><desc lang="fr">${escapeXml(description)}</desc>` +
        `<category>${category}</category></programme>\n`;
    }
  }
  yield '</tv>\n';
}

/**
 * In UTC: 1970-01-01T00:00:00.000Z is stripped to its digits, and keeping 14 of them drops the
 * milliseconds, which leaves "19700101000000 +0000". An invalid time throws.
 */
function stamp(time: number): string {
  return `${new Date(time).toISOString().replace(/\D/g, '').slice(0, 14)} +0000`;
}
