/*
 * Turns the text of a playlist into items, each made of an address and the directives before it.
 * `push` cuts its chunk into lines and carries the unfinished rest over to the next call. An
 * EXTINF line opens a pending entry, later directives add to it, and the next address completes
 * and releases it. Pieces must come in order, and `end` must follow the last one, since it reads a
 * final line without a line feed and counts an entry still waiting for its address. The counts
 * build up in `stats` along the way.
 */
import { decodeEntities } from '@/core/base';
import { toHeaderValue } from '@/core/sources/http/header-value';
import { percentDecode, withoutQuery } from '@/core/sources/locators/address-text';
import { type Attributes, type ExtinfLine, parseHeader } from './extinf';
import { createExtinfReader } from './extinf-reader';

export type M3UItem = {
  title: string;
  duration: number;
  attrs: Attributes;
  url: string;
  group: string | null;
  userAgent: string | null;
  referrer: string | null;
  /** The number of the address line, from 1. */
  line: number;
};

export type M3UStats = {
  entries: number;
  skippedLines: number;
  orphanExtinf: number;
  urlWithoutExtinf: number;
  hasHeader: boolean;
  epgUrls: string[];
};

/** Leaves room for a logo written into its line. A longer line is skipped without being held. */
export const MAX_LINE_LENGTH = 1_048_576;

/**
 * Accepts a scheme with "://", a path that starts with "/", "./" or "../", and a Windows drive. A
 * bare "host.example/2.ts" is not an address and counts as skipped.
 */
const ADDRESS = /^(?:[a-z][a-z0-9+.-]*:\/\/|\.{0,2}\/|[a-z]:\\)/i;
const OPTION = /^[\w-]+=/;
/**
 * The order here, not that in the header, decides the order of `epgUrls`.
 */
const GUIDE_ATTRIBUTES = ['url-tvg', 'x-tvg-url', 'tvg-url'];

/** Reads a playlist piece by piece; between two pieces it holds one line and one entry at most. */
export class M3UParser {
  readonly stats: M3UStats = {
    entries: 0,
    skippedLines: 0,
    orphanExtinf: 0,
    urlWithoutExtinf: 0,
    hasHeader: false,
    epgUrls: [],
  };
  private readonly readExtinf = createExtinfReader();
  /** The start of the current line, or null once that line is too long. */
  private carry: string | null = '';
  private lineNumber = 0;
  /**
   * The entry opened by the last EXTINF, until an address takes it or another EXTINF replaces it.
   */
  private pending: M3UItem | null = null;

  push(chunk: string): M3UItem[] {
    const items: M3UItem[] = [];
    let start = 0;
    for (let end = chunk.indexOf('\n'); end >= 0; end = chunk.indexOf('\n', start)) {
      this.endLine(chunk.slice(start, end), items);
      start = end + 1;
    }
    // Each finished line has reset the carry, so after a line feed only the tail of this chunk is
    // held.
    this.carry = this.continued(chunk.slice(start));
    return items;
  }

  end(): M3UItem[] {
    const items: M3UItem[] = [];
    // A carry of null also passes this test, so an overlong last line is still counted as skipped.
    if (this.carry !== '') this.endLine('', items);
    if (this.pending) this.stats.orphanExtinf++;
    this.pending = null;
    return items;
  }

  handleLine(line: string, out: M3UItem[]): void {
    // Blank lines count too, which keeps an item's `line` equal to its place in the text.
    this.lineNumber++;
    // Trimming also takes a carriage return and a byte-order mark away.
    const text = line.trim();
    if (text === '') return;
    if (text[0] === '#') this.handleDirective(text);
    else if (ADDRESS.test(text)) out.push(this.takeItem(text));
    else this.stats.skippedLines++;
  }

  handleDirective(line: string): void {
    // The usual spelling avoids a change of case. Twelve characters are enough for the longest
    // name compared below, "#EXTVLCOPT:", which has eleven.
    const head = line.startsWith('#EXTINF') ? '#EXTINF' : line.slice(0, 12).toUpperCase();
    if (head.startsWith('#EXTINF')) this.beginEntry(line);
    else if (head.startsWith('#EXTM3U')) this.readHeader(line.slice('#EXTM3U'.length));
    else if (!this.pending) return;
    else if (head.startsWith('#EXTGRP:')) this.pending.group = line.slice('#EXTGRP:'.length).trim() || null;
    else if (head.startsWith('#EXTVLCOPT:')) applyOption(this.pending, line.slice('#EXTVLCOPT:'.length));
  }

  private continued(text: string): string | null {
    // Null lasts until `endLine` resets the carry, so the remaining pieces of an overlong line are
    // dropped as they arrive.
    if (this.carry === null || this.carry.length + text.length > MAX_LINE_LENGTH) return null;
    return this.carry + text;
  }

  private endLine(rest: string, out: M3UItem[]): void {
    const line = this.continued(rest);
    this.carry = '';
    if (line !== null) {
      this.handleLine(line, out);
      return;
    }
    this.lineNumber++;
    this.stats.skippedLines++;
  }

  private readHeader(text: string): void {
    const attrs = parseHeader(text);
    const addresses = GUIDE_ATTRIBUTES.flatMap((name) => attrs[name]?.split(',') ?? []);
    this.stats.hasHeader = true;
    for (const address of addresses) if (address.trim() !== '') this.stats.epgUrls.push(address.trim());
  }

  private beginEntry(line: string): void {
    if (this.pending) this.stats.orphanExtinf++;
    const colon = line.indexOf(':');
    const extinf = this.readExtinf(colon < 0 ? '' : line.slice(colon + 1));
    // Decoding comes after parsing, so that an escaped quote cannot close a value early.
    if (line.includes('&')) decodeTexts(extinf);
    this.pending = itemOf(extinf);
  }

  private takeItem(url: string): M3UItem {
    if (!this.pending) this.stats.urlWithoutExtinf++;
    const item = this.pending ?? itemOf({ duration: -1, attrs: {}, title: '' });
    this.pending = null;
    this.stats.entries++;
    item.url = url;
    item.line = this.lineNumber;
    if (url.includes('|')) takeAddressOptions(item);
    item.title ||= item.attrs['tvg-name'] || nameOfAddress(item.url);
    // A group in the EXTINF line wins over one from EXTGRP, unless it is empty.
    item.group = item.attrs['group-title'] || item.group;
    return item;
  }
}

export function parseM3U(text: string): { items: M3UItem[]; stats: M3UStats } {
  const parser = new M3UParser();
  return { items: parser.push(text).concat(parser.end()), stats: parser.stats };
}

/** How much of a text, after its leading white space, decides whether it is a playlist. */
export const OPENING_LENGTH = 2048;

export function looksLikeM3U(text: string): boolean {
  const opening = text.trimStart().slice(0, OPENING_LENGTH).toUpperCase();
  return opening.startsWith('#EXTM3U') || opening.includes('#EXTINF');
}

function itemOf({ title, duration, attrs }: ExtinfLine): M3UItem {
  return { title, duration, attrs, url: '', group: null, userAgent: null, referrer: null, line: 0 };
}

/** Some playlists escape their texts as a web page would: "L&#039;Équipe". */
function decodeTexts(extinf: ExtinfLine): void {
  extinf.title = decodeEntities(extinf.title).trim();
  for (const name in extinf.attrs) extinf.attrs[name] = decodeEntities(extinf.attrs[name] ?? '').trim();
}

function applyOption(item: M3UItem, option: string): void {
  const equals = option.indexOf('=');
  if (equals < 0) return;
  const name = option.slice(0, equals).trim().toLowerCase();
  const value = option.slice(equals + 1);
  if (name === 'http-user-agent') item.userAgent = toHeaderValue(value);
  else if (name === 'http-referrer' || name === 'http-referer') item.referrer = toHeaderValue(value);
}

/** Some playlists write the headers behind the address: "http://tv.example/1.ts|User-Agent=VLC&Referer=…". */
function takeAddressOptions(item: M3UItem): void {
  const bar = item.url.indexOf('|');
  const options = item.url.slice(bar + 1);
  // Without a name and an equals sign the bar belongs to the address, as in "?token=1|2", and
  // nothing is cut.
  if (!OPTION.test(options)) return;
  item.url = item.url.slice(0, bar).trimEnd();
  // Splitting before decoding keeps an escaped "&" inside its value. The prefix turns "User-Agent"
  // into the option name that `applyOption` knows, and a header given here replaces an earlier
  // one.
  for (const option of options.split('&')) applyOption(item, `http-${percentDecode(option) ?? option}`);
}

function nameOfAddress(url: string): string {
  const path = withoutQuery(url);
  const file = path.split('/').filter(Boolean).pop() ?? path;
  const name = file.replace(/\.[a-z0-9]{2,4}$/i, '');
  return (percentDecode(name) ?? name).trim();
}
