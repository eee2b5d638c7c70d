import { detached, HOUR_MS } from '@/core/base';
import { isAroundTheMatch, readCategory } from '@/core/clubs';
import type { GuideChannel, Program } from '@/core/store';
import { ElementScanner, type GuideElement } from './element-scanner';
import { attr, attribute, attributesOf, childTag, joinedTextOf, textOf, textsOf } from './markup';
import { parseXmltvDate } from './xmltv-date';

export type XmltvChannel = Pick<GuideChannel, 'id' | 'displayNames' | 'iconUrl'>;

export type XmltvBatch = { channels: XmltvChannel[]; programs: Program[] };

export type XmltvStats = { channels: number; programs: number; skippedPrograms: number; outOfWindow: number };

export type XmltvWindow = { from: number; to: number };

const ID = attribute('id');
const SRC = attribute('src');
const CHANNEL = attribute('channel');
const START = attribute('start');
const STOP = attribute('stop');
const DISPLAY_NAME = childTag('display-name');
const ICON = childTag('icon');
const TITLE = childTag('title');
const SUB_TITLE = childTag('sub-title');
const DESC = childTag('desc');
const CATEGORY = childTag('category');

/** From this length on, a programme with several titles is a channel's whole day, which some guides merge into one. */
const MERGED_DAY_MS = 20 * HOUR_MS;

/** A tolerant reader of one guide, slice by slice: it keeps what it can read and never throws. */
export class XmltvParser {
  readonly stats: XmltvStats = { channels: 0, programs: 0, skippedPrograms: 0, outOfWindow: 0 };

  private readonly scanner = new ElementScanner();
  /** The channel that each id of a programme means. */
  private readonly channelIds = new Map<string, string>();
  private readonly declaredIds = new Map<string, string>();
  private readonly undeclaredIds = new Set<string>();
  private lastTime: { text: string | null; time: number | null } = { text: null, time: null };

  constructor(private readonly window?: XmltvWindow) {}

  /** Whether the document ended properly. Only valid after `end`. */
  get isComplete(): boolean {
    return this.scanner.isClosed;
  }

  push(text: string): XmltvBatch {
    return this.read(this.scanner.scan(text, false));
  }

  /**
   * What was still waiting behind an element that never closed, and the channels that the guide only names in its
   * programmes.
   */
  end(): XmltvBatch {
    const batch = this.read(this.scanner.scan('', true));
    for (const id of this.undeclaredIds) batch.channels.push({ id, displayNames: [], iconUrl: null });
    return batch;
  }

  private read(elements: readonly GuideElement[]): XmltvBatch {
    const batch: XmltvBatch = { channels: [], programs: [] };
    for (const element of elements) {
      if (element.name === 'channel') this.addChannel(element, batch.channels);
      else this.addProgramme(element, batch.programs);
    }
    return batch;
  }

  private addChannel({ attributes, body }: GuideElement, channels: XmltvChannel[]): void {
    const id = attr(attributes, ID);
    if (!id) return;
    this.stats.channels++;
    const iconUrl = attr(attributesOf(body, ICON), SRC);
    // Channels and their ids stay in memory until the end of the guide.
    const channel = detached({ id, displayNames: textsOf(body, DISPLAY_NAME), iconUrl });
    this.channelIds.set(channel.id, channel.id);
    this.declaredIds.set(channel.id.toLowerCase(), channel.id);
    this.undeclaredIds.delete(channel.id);
    channels.push(channel);
  }

  private addProgramme({ attributes, body }: GuideElement, programs: Program[]): void {
    const channelId = attr(attributes, CHANNEL);
    const start = this.readTime(attr(attributes, START));
    const end = this.readTime(attr(attributes, STOP));
    const title = textOf(body, TITLE);
    if (!channelId || start === null || end === null || end <= start || !title) {
      this.stats.skippedPrograms++;
    } else if (end - start >= MERGED_DAY_MS && textsOf(body, TITLE).some((other) => other !== title)) {
      this.stats.skippedPrograms++;
    } else if (this.window && (end < this.window.from || start > this.window.to)) {
      this.stats.outOfWindow++;
    } else {
      this.stats.programs++;
      const epgChannelId = this.sharedId(channelId);
      const category = joinedTextOf(body, CATEGORY);
      const description = descriptionOf(body, title, category) || null;
      programs.push({ epgChannelId, start, end, title, description, category: category || null });
    }
  }

  /** A programme mostly starts when the one before it stops. */
  private readTime(text: string | null): number | null {
    if (text !== this.lastTime.text) this.lastTime = { text, time: parseXmltvDate(text) };
    return this.lastTime.time;
  }

  /** Some guides write "TF1.fr" in the channel and "tf1.fr" in its programmes. */
  private sharedId(channelId: string): string {
    const known = this.channelIds.get(channelId);
    if (known !== undefined) return known;
    const written = detached(channelId);
    const declared = this.declaredIds.get(written.toLowerCase());
    if (declared === undefined) this.undeclaredIds.add(written);
    this.channelIds.set(written, declared ?? written);
    return declared ?? written;
  }
}

/** Some guides title a match with its two sides alone, and only name its competition in the sub-title. */
function descriptionOf(body: string, title: string, category: string): string {
  const description = textOf(body, DESC);
  if (description && !title.includes(' / ')) return description;
  const subTitle = textOf(body, SUB_TITLE);
  if (!description) return subTitle;
  // The description may begin with the sub-title already, or only repeat the title.
  if (description.startsWith(subTitle) || !readCategory(category).isSport) return description;
  // A summary or a rerun isn't the match that its competition would make it.
  if (isAroundTheMatch(`${title} | ${subTitle}`)) return description;
  return title.includes(description) ? subTitle : `${subTitle}. ${description}`;
}

export function parseXmltv(text: string, window?: XmltvWindow): XmltvBatch & { stats: XmltvStats } {
  const parser = new XmltvParser(window);
  const batches = [parser.push(text), parser.end()];
  return {
    channels: batches.flatMap((batch) => batch.channels),
    programs: batches.flatMap((batch) => batch.programs),
    stats: parser.stats,
  };
}
