import { type EntryKind, noYield, type TimeSlicer } from '@/core/base';
import { writeInSteps } from '@/core/store/batches';
import type { Database } from '@/core/store/database';
import { AnswerCache } from '@/core/store/derived/stamps';
import { channelsWithLiveMarks } from '@/core/store/guide/live-marks';
import { currentIds } from '@/core/store/moves/moved-items';
import type { SqlDriver } from '@/core/store/sql-driver';
import type { ChannelFilter, ChannelListOptions, ChannelRow, EpgLink, ProgramLanguageNote } from './channel';
import * as channels from './channel-queries';
import { channelVariantsForKeys } from './channel-variants';
import { channelWriteSteps } from './channel-writes';
import * as enrichment from './enrichment-memory';
import type {
  ClassificationUpdate,
  EntryRename,
  EntryRow,
  EntryScope,
  HeaderProbeResult,
  TrackOrigin,
} from './entry';
import * as entries from './entry-queries';
import * as links from './guide-links';
import { renameSteps } from './rename-entries';
import * as scheduled from './scheduled-programs';
import { type EntryBatches, syncEntries } from './sync-entries';
import { workVariantsForKeys } from './work-variants';

const WHOLE_SOURCE: EntryScope = { kinds: null, canonicalKey: null };
const DEFAULT_SEARCH_LIMIT = 400;

/** The merged library: every source's entries, the channels made of them, and their joins to the guide. */
export class LibraryRepository {
  private readonly driver: SqlDriver;
  private readonly cache: AnswerCache;

  constructor(
    private readonly database: Database,
    private readonly slicer: TimeSlicer = noYield,
  ) {
    this.driver = database.driver;
    this.cache = new AnswerCache(database.driver);
  }

  /**
   * Makes the source's entries within the scope equal to `rows`, writing only what changed. A changed film or
   * episode keeps a strong language reading when its new one is weaker. Many rows take several transactions:
   * if interrupted, it leaves some of them done and their keys unreported.
   */
  syncEntries(sourceId: string, rows: readonly EntryRow[], now: number, scope = WHOLE_SOURCE) {
    return this.syncEntryBatches(sourceId, [rows], now, scope);
  }

  /** The same for rows that are never held all at once. When a batch fails, nothing is removed. */
  syncEntryBatches(sourceId: string, batches: EntryBatches, now: number, scope = WHOLE_SOURCE) {
    return syncEntries(this.database, this.slicer, { sourceId, batches, now, scope });
  }

  canonicalKeysOfSource(sourceId: string) {
    return entries.canonicalKeysOfSource(this.driver, this.slicer, sourceId);
  }

  /** The keys of the channels, films and series whose row no longer fits their entries, or has none left. */
  outOfStepKeys(slicer = this.slicer) {
    return entries.outOfStepKeys(this.driver, slicer);
  }

  /**
   * The group that a source's entries of one kind had at its last import, for those whose address has the
   * given prefix.
   */
  groupsByEntryKey(sourceId: string, kind: EntryKind, locatorStart: string) {
    return entries.groupsByEntryKey(this.driver, this.slicer, sourceId, kind, locatorStart);
  }

  /** Any one of the source's addresses that holds this text. */
  locatorContaining(sourceId: string, text: string) {
    return entries.locatorContaining(this.driver, sourceId, text);
  }

  /** The source's entries whose address or headers hold one of these texts. */
  entriesHolding(sourceId: string, texts: readonly string[]) {
    return entries.entriesHolding(this.driver, this.slicer, sourceId, texts);
  }

  /** The variants of one key come in the order of their ids. */
  variantsForKeys(canonicalKeys: readonly string[]) {
    return entries.variantsForKeys(this.driver, canonicalKeys);
  }

  /** The same for films and series, with only what their rows are built from. */
  workVariantsForKeys(canonicalKeys: readonly string[]) {
    return workVariantsForKeys(this.driver, canonicalKeys);
  }

  /** The same for channels. */
  channelVariantsForKeys(canonicalKeys: readonly string[]) {
    return channelVariantsForKeys(this.driver, canonicalKeys);
  }

  variantsOfChannel(channelId: string) {
    return entries.variantsOfChannel(this.driver, channelId);
  }

  variant(id: string) {
    return entries.variantById(this.driver, id);
  }

  async applyChannels(rows: readonly ChannelRow[], goneKeys: readonly string[], now: number) {
    await writeInSteps(this.database, this.slicer, channelWriteSteps(rows, goneKeys, now));
  }

  listChannels(options: ChannelListOptions) {
    return channels.listChannels(this.driver, options);
  }

  countChannels(filter: ChannelFilter) {
    return this.cache.answer('channels', ['count', filter], () =>
      channels.countChannels(this.driver, filter),
    );
  }

  /** The filter's own category is ignored. */
  categoryCounts(filter: ChannelFilter) {
    return this.cache.answer('channels', ['categories', filter], () =>
      channels.categoryCounts(this.driver, filter),
    );
  }

  /** The filter's category and picked languages are ignored. */
  languageCounts(filter: ChannelFilter) {
    return this.cache.answer('channels', ['languages', filter], () =>
      channels.languageCounts(this.driver, filter),
    );
  }

  /** In the order of `ids`, adult and hidden channels included. */
  getChannels(ids: readonly string[]) {
    return channels.getChannels(this.driver, ids);
  }

  /** Also by a former id, which a notification or a shortcut may still hold. */
  async getChannel(id: string) {
    const [channel] = await this.getChannels([id]);
    if (channel) return channel;
    const newId = (await this.currentIds([id])).get(id);
    return newId === undefined ? null : ((await this.getChannels([newId]))[0] ?? null);
  }

  /**
   * By former id, the present one of each channel, film, series or episode that was given another. A screen, a
   * notification or another device may still name the former.
   */
  currentIds(ids: readonly string[]) {
    return currentIds(this.driver, ids);
  }

  /** The channels that match every term, and those of the categories. */
  searchChannels(
    terms: readonly string[],
    filter: ChannelFilter,
    categories: readonly string[] = [],
    limit = DEFAULT_SEARCH_LIMIT,
  ) {
    return channels.searchChannels(this.driver, { terms, filter, categories, limit });
  }

  /** Replaces all links: a channel left out of the list loses its own. */
  setEpgLinks(epgLinks: readonly EpgLink[]) {
    return links.setEpgLinks(this.database, this.slicer, epgLinks);
  }

  streamGuideLinks() {
    return links.streamGuideLinks(this.driver);
  }

  programsStarting(filter: ChannelFilter, from: number, to: number, minDurationMs: number, limit: number) {
    return scheduled.programsStarting(this.driver, filter, { from, to, minDurationMs, limit }, this.slicer);
  }

  /** Much lighter: only the titles that hold one of the marks, without descriptions and channel records. */
  listingsStarting(filter: ChannelFilter, window: scheduled.StartWindow, titleMarks: readonly string[]) {
    return scheduled.listingsStarting(this.driver, filter, window, titleMarks, this.slicer);
  }

  channelsWithLiveMarks(now: number) {
    return channelsWithLiveMarks(this.driver, now);
  }

  rememberProgramLanguages(notes: readonly ProgramLanguageNote[]) {
    return writeInSteps(this.database, this.slicer, scheduled.programLanguageSteps(notes));
  }

  programsOnAir(filter: ChannelFilter, at: number, limit: number) {
    return scheduled.programsOnAir(this.driver, filter, at, limit, this.slicer);
  }

  /** The best share of successful starts among a channel's variants; null when none was ever tried. */
  channelReliability(ids: readonly string[]) {
    return channels.channelReliability(this.driver, ids);
  }

  /** Channels without catch-up are absent. */
  archiveDaysOfChannels(ids: readonly string[]) {
    return channels.archiveDaysOfChannels(this.driver, ids);
  }

  /** The titles with all the terms, or those worded otherwise. All texts are folded. */
  searchPrograms(
    terms: readonly string[],
    filter: ChannelFilter,
    after: number,
    limit: number,
    otherwise: scheduled.Wording | null = null,
  ) {
    return scheduled.searchPrograms(this.driver, filter, { terms, otherwise, after, limit });
  }

  allChannelsForEpg() {
    return links.allChannelsForEpg(this.driver, this.slicer);
  }

  /** Entries by kind, of one source or of all. */
  counts(sourceId?: string) {
    return entries.countEntries(this.driver, sourceId);
  }

  /** Not in the order of `ids`. */
  vodRawRows(ids: readonly string[]) {
    return entries.vodRawRows(this.driver, ids);
  }

  /** The ids of a source's films, series and episodes, in order. Those without a group are listed under "". */
  vodIdsByGroup(sourceId: string) {
    return entries.vodIdsByGroup(this.driver, this.slicer, sourceId);
  }

  /** Those of the `panelMovieCount` films whose file or panel has answered. */
  examinedMovieCount() {
    return enrichment.examinedMovieCount(this.driver);
  }

  markExamined(variantId: string) {
    return enrichment.markExamined(this.driver, variantId);
  }

  /** What examining films led to, by group. A group may come several times: its counts add up. */
  examinedMoviesByGroup() {
    return enrichment.examinedMoviesByGroup(this.driver, this.slicer);
  }

  /** The film entries that a panel can be asked about. */
  panelMovieCount() {
    return enrichment.panelMovieCount(this.driver);
  }

  /** True when something was written. A header probe never replaces what a playback saw. */
  noteTracks(
    variantId: string,
    audioLanguages: readonly string[],
    subtitleLanguages: readonly string[],
    at: number,
    origin: TrackOrigin = 'playback',
  ) {
    return enrichment.noteTracks(this.driver, { variantId, audioLanguages, subtitleLanguages, at, origin });
  }

  rememberHeaderProbe(variantId: string, result: HeaderProbeResult, at: number) {
    return enrichment.rememberHeaderProbe(this.driver, variantId, { result, at });
  }

  headerProbeOf(variantId: string) {
    return enrichment.headerProbeOf(this.driver, variantId);
  }

  forgetHeaderProbeErrors() {
    return this.forgetHeaderProbes('error');
  }

  forgetHeaderProbes(result: HeaderProbeResult) {
    return enrichment.forgetHeaderProbes(this.driver, result);
  }

  /** The film entries whose track languages are unknown, by source and entry key. */
  headerProbeCandidates() {
    return enrichment.headerProbeCandidates(this.driver, this.slicer);
  }

  /** Those that the examination still has work on. Much lighter, in no order, and never held all at once. */
  forEachPendingMovie(scope: enrichment.PendingScope, visit: (movie: enrichment.PendingMovie) => void) {
    return enrichment.forEachPendingMovie(this.driver, this.slicer, scope, visit);
  }

  headerProbeResults() {
    return enrichment.headerProbeResults(this.driver, this.slicer);
  }

  /** Leaves the content hash alone, so the next import of an unchanged entry keeps the classification. */
  applyClassification(updates: readonly ClassificationUpdate[]) {
    return writeInSteps(this.database, this.slicer, enrichment.classificationSteps(updates));
  }

  /** What the user did follows an item whose key changes, once its row is rebuilt. */
  renameEntries(renames: readonly EntryRename[]) {
    return writeInSteps(this.database, this.slicer, renameSteps(renames));
  }
}
