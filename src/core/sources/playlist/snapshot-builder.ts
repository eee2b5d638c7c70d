import { IvroError, noYield, type StreamCredentials, type TimeSlicer } from '@/core/base';
import { createLocatorMaker } from '@/core/sources/locators/locator-maker';
import { CREDENTIAL_SAMPLE_SIZE, CredentialTally } from '@/core/sources/locators/shared-credentials';
import { toLocator } from '@/core/sources/locators/to-locator';
import type { RawEntry, Snapshot } from '@/core/sources/snapshot';
import { createEntryCompactor } from './entry-compactor';
import { looksLikeM3U, type M3UItem, M3UParser, OPENING_LENGTH } from './m3u-parser';
import { toRawEntry } from './raw-entry';

// The one attribute that is an address of the account, credentials included.
const ARCHIVE_ADDRESS = 'catchup-source';

export type SnapshotOptions = {
  slicer?: TimeSlicer;
  /** Known to be the user's: taken out of the addresses even when too few carry them to be noticed. */
  knownCredentials?: StreamCredentials | null;
  /** The entry to keep in place of this one, if any. What is not kept is never held. */
  select?: (entry: RawEntry) => RawEntry | null;
};

/** Makes a snapshot of a playlist's text as it comes in. */
export class SnapshotBuilder {
  private readonly parser = new M3UParser();
  private readonly tally = new CredentialTally();
  private readonly entries: RawEntry[] = [];
  private readonly slicer: TimeSlicer;
  private readonly select: (entry: RawEntry) => RawEntry | null;
  private readonly compact = createEntryCompactor();
  private opening = '';
  /** The first items, which wait until the shared credentials are known. */
  private sample: M3UItem[] | null = [];
  private credentials: StreamCredentials | null;
  private locate = createLocatorMaker(null);

  constructor({ slicer = noYield, knownCredentials = null, select = (entry) => entry }: SnapshotOptions) {
    this.slicer = slicer;
    this.credentials = knownCredentials;
    this.select = select;
  }

  get isBlank(): boolean {
    return this.opening === '';
  }

  /** Fails as soon as the text is known not to be a playlist, so that a film or a live stream is not read on. */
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
    const { entries, epgUrls, skippedLines, orphanExtinf } = this.parser.stats;
    if (entries === 0) throw new IvroError('invalid-playlist', 'Playlist has no entries');
    const [guide] = epgUrls;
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
      if (this.sample) {
        this.tally.add(item.url);
        if (this.sample.push(item) === CREDENTIAL_SAMPLE_SIZE) await this.closeSample();
      } else {
        const entry = this.select(this.toEntry(item));
        if (entry) this.entries.push(this.compact(entry));
      }
      const pause = this.slicer.maybeYield();
      if (pause) await pause;
    }
  }

  private async closeSample(): Promise<void> {
    const { sample } = this;
    if (!sample) return;
    this.sample = null;
    this.credentials = this.tally.shared() ?? this.credentials;
    this.locate = createLocatorMaker(this.credentials);
    await this.addAll(sample);
  }

  private toEntry(item: M3UItem): RawEntry {
    const entry = toRawEntry(item, this.locate(item.url));
    const archive = entry.extra[ARCHIVE_ADDRESS];
    if (archive) entry.extra[ARCHIVE_ADDRESS] = this.locate(archive);
    return entry;
  }
}
