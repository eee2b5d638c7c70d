import {
  forEachSliced,
  IvroError,
  noYield,
  parseUrl,
  type StreamCredentials,
  type TimeSlicer,
} from '@/core/base';
import { createLocatorMaker } from '@/core/sources/locators/locator-maker';
import { dropAccountPictures } from '@/core/sources/locators/pictures';
import { CREDENTIAL_SAMPLE_SIZE } from '@/core/sources/locators/shared-credentials';
import { toLocator } from '@/core/sources/locators/to-locator';
import type { RawEntry, Snapshot } from '@/core/sources/snapshot';
import { AccountFinder } from './account-finder';
import { chooseGuide } from './choose-guide';
import { createEntryCompactor } from './entry-compactor';
import { looksLikeM3U, type M3UItem, M3UParser, OPENING_LENGTH } from './m3u-parser';
import { entryKeyOf, toRawEntry } from './raw-entry';

// The attributes that can be an address of the account, credentials included.
const ADDRESS_ATTRIBUTES = ['catchup-source', 'http-referrer', 'referrer'];

const RELATIVE = /^\.{0,2}\//;

export type SnapshotOptions = {
  slicer?: TimeSlicer;
  /** Where the playlist came from: addresses such as "/live/1.ts" are on the same server. */
  playlistUrl?: string;
  /** Known to be the user's: taken out of the addresses even when too few carry them to be noticed. */
  knownCredentials?: StreamCredentials | null;
  /** Returns the entry to keep in place of this one, if any. Dropped entries never stay in memory. */
  select?: (entry: RawEntry) => RawEntry | null;
};

/** Makes a snapshot of a playlist's text as it comes in. */
export class SnapshotBuilder {
  private readonly parser = new M3UParser();
  private readonly finder: AccountFinder;
  private readonly playlistUrl: string | undefined;
  private readonly knownCredentials: StreamCredentials | null;
  private readonly entries: RawEntry[] = [];
  private readonly slicer: TimeSlicer;
  private readonly select: (entry: RawEntry) => RawEntry | null;
  private readonly compact = createEntryCompactor();
  private opening = '';
  /** The first items, which wait until the shared credentials are known. */
  private sample: M3UItem[] | null = [];
  private credentials: StreamCredentials | null = null;
  private locate = createLocatorMaker(null);

  constructor(options: SnapshotOptions) {
    const { slicer = noYield, playlistUrl, knownCredentials = null, select = (entry) => entry } = options;
    this.slicer = slicer;
    this.playlistUrl = playlistUrl;
    this.knownCredentials = knownCredentials;
    this.finder = new AccountFinder(knownCredentials);
    this.select = select;
  }

  get isBlank(): boolean {
    return this.opening === '';
  }

  /**
   * Throws as soon as the text is known not to be a playlist, so that a film or a live stream is not read any
   * further.
   */
  async push(text: string): Promise<void> {
    if (this.opening.length < OPENING_LENGTH) {
      this.opening = (this.opening + text).trimStart().slice(0, OPENING_LENGTH);
      if (this.opening.length === OPENING_LENGTH) this.requirePlaylist();
    }
    const items = this.parser.push(text);
    await this.slicer.maybeYield();
    await this.addAll(items);
  }

  async finish(): Promise<Snapshot> {
    this.requirePlaylist();
    await this.addAll(this.parser.end());
    await this.closeSample();
    if (!this.credentials) await this.hideLateAccount();
    const { entries, epgUrls, skippedLines, orphanExtinf } = this.parser.stats;
    if (entries === 0) throw new IvroError('invalid-playlist', 'Playlist has no entries');
    const guide = chooseGuide(epgUrls.map((address) => this.absolute(address)));
    return {
      entries: this.entries,
      credentials: this.credentials,
      epg: guide === undefined ? null : { url: toLocator(guide, this.credentials) },
      warnings: skippedLines + orphanExtinf,
    };
  }

  private requirePlaylist(): void {
    if (!looksLikeM3U(this.opening)) throw new IvroError('invalid-playlist', 'Not an M3U playlist');
  }

  private async addAll(items: readonly M3UItem[]): Promise<void> {
    for (const item of items) {
      item.url = this.absolute(item.url);
      if (!this.credentials) for (const address of addressesOf(item)) this.finder.see(address);
      if (this.sample) {
        this.finder.sample(item.url);
        if (this.sample.push(item) === CREDENTIAL_SAMPLE_SIZE) await this.closeSample();
      } else {
        this.keep(item);
      }
      const pause = this.slicer.maybeYield();
      if (pause) await pause;
    }
  }

  private absolute(address: string): string {
    if (!this.playlistUrl || !RELATIVE.test(address)) return address;
    return parseUrl(address, this.playlistUrl)?.href ?? address;
  }

  private async closeSample(): Promise<void> {
    const { sample } = this;
    if (!sample) return;
    this.sample = null;
    this.adopt(this.finder.certain());
    await forEachSliced(sample, this.slicer, (item) => this.keep(item));
  }

  /** Without an account after the sample, the entries were kept with their addresses as written. */
  private async hideLateAccount(): Promise<void> {
    this.adopt(this.finder.best());
    if (!this.credentials) return;
    await forEachSliced(this.entries, this.slicer, (entry) => {
      const locator = this.locate(entry.locator);
      if (locator !== entry.locator) Object.assign(entry, { locator, key: entryKeyOf(locator, entry.group) });
      this.hideInAttributes(entry);
    });
  }

  private adopt(credentials: StreamCredentials | null): void {
    this.credentials = credentials;
    this.locate = createLocatorMaker(credentials);
  }

  private keep(item: M3UItem): void {
    const entry = toRawEntry(item, this.locate(item.url));
    if (this.credentials) this.hideInAttributes(entry);
    const selected = this.select(entry);
    if (selected) this.entries.push(this.compact(selected));
  }

  private hideInAttributes(entry: RawEntry): void {
    for (const name of ADDRESS_ATTRIBUTES) {
      const address = entry.extra[name];
      if (address) entry.extra[name] = this.locate(address);
    }
    dropAccountPictures(entry, this.credentials);
    if (this.knownCredentials !== this.credentials) dropAccountPictures(entry, this.knownCredentials);
  }
}

function addressesOf({ url, referrer, attrs }: M3UItem): string[] {
  const others = [referrer, ...ADDRESS_ATTRIBUTES.map((name) => attrs[name])];
  return [url, ...others.filter((address) => typeof address === 'string')];
}
