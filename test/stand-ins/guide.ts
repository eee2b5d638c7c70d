import { channelAt, cycleThrough, generate } from './content';
import { SHOWS } from './words';

const HOUR_MS = 3_600_000;
const HOURS_BEFORE_NOW = 2;
const DESCRIPTION =
  'Une émission qui part à la rencontre de celles et ceux qui font vivre les régions, avec des reportages, ' +
  'des invités et les réponses aux questions que vous vous posez. Présentée en direct depuis les studios, ' +
  'elle revient sur les faits du jour.';

export type GuideSize = { channels: number; programmesPerChannel: number };
export type Programme = { start: number; stop: number; title: string; category: string; description: string };

/** Programmes of one hour, from a little before `now`. */
export function programmesOf(channel: number, count: number, now: number): Iterable<Programme> {
  const firstHour = Math.floor(now / HOUR_MS) - HOURS_BEFORE_NOW;
  return generate(count, (index) => {
    const hour = firstHour + index;
    const [title, category] = cycleThrough(SHOWS, channel + hour);
    return { start: hour * HOUR_MS, stop: (hour + 1) * HOUR_MS, title, category, description: DESCRIPTION };
  });
}

/** The XMLTV text, an element at a time; a programme takes about 450 bytes. */
export function* guideParts({ channels, programmesPerChannel }: GuideSize, now: number): Generator<string> {
  yield '<?xml version="1.0" encoding="UTF-8"?>\n<tv generator-info-name="stand-in">\n';
  for (const { tvgId, name } of generate(channels, channelAt)) {
    yield `<channel id="${tvgId}"><display-name>${name}</display-name></channel>\n`;
  }
  for (let channel = 0; channel < channels; channel++) {
    const { tvgId } = channelAt(channel);
    for (const { start, stop, title, category, description } of programmesOf(
      channel,
      programmesPerChannel,
      now,
    )) {
      yield `<programme start="${stamp(start)}" stop="${stamp(stop)}" channel="${tvgId}">` +
        `<title lang="fr">${title.replaceAll('&', '&amp;')}</title><desc lang="fr">${description}</desc>` +
        `<category>${category}</category></programme>\n`;
    }
  }
  yield '</tv>\n';
}

function stamp(time: number): string {
  return `${new Date(time).toISOString().replace(/\D/g, '').slice(0, 14)} +0000`;
}
