import { describeError, IvroError, toFailureKind } from '@/core/base';
import { type Locator, resolveLocator, type StreamCredentials, storablePicture } from '@/core/sources';
import { downloadXmltv } from './download-xmltv';
import type { GuideDeps, GuideOutcome, GuideProgressListener } from './guide-types';
import { guideWindow } from './guide-window';
import { hasRunningGuide, storedGuideIds } from './stored-guide';
import type { XmltvBatch, XmltvStats } from './xmltv/xmltv-parser';

type EpgRequest = {
  sourceId: string;
  locator: Locator;
  credentials: StreamCredentials | null;
  /** When no panel step follows, the panel's short guides stay. */
  keepStreamGuides?: boolean;
  /** For the same guide, read again: past programmes that it no longer lists stay. */
  keepsPast?: boolean;
};

/** Replaces the source's whole guide. Never rejects: a failure is in the outcome, and the old guide stays. */
export async function importEpg(
  deps: GuideDeps,
  request: EpgRequest,
  onProgress?: GuideProgressListener,
): Promise<GuideOutcome> {
  const { store, now, logger } = deps;
  onProgress?.({ stage: 'epg', done: 0, total: null });
  try {
    const { programs, channels } = await replaceGuide(deps, request, onProgress);
    await store.epg.pruneBefore(guideWindow(now()).from);
    await store.translations.pruneProgrammes(now());
    logger.info('guide imported', { programs, guideChannels: channels });
    return { programs, matchedChannels: 0, failure: null };
  } catch (error) {
    const kind = toFailureKind(error) === 'no-internet' ? 'no-internet' : 'epg-unavailable';
    logger.warn('guide failed', { kind, message: describeError(error) });
    return { programs: 0, matchedChannels: 0, failure: kind };
  }
}

/** A truncated or empty guide never replaces a good one. When there is no good one, it is stored. */
async function replaceGuide(
  deps: GuideDeps,
  { sourceId, locator, credentials, keepStreamGuides = false, keepsPast }: EpgRequest,
  onProgress?: GuideProgressListener,
): Promise<XmltvStats> {
  const url = resolveLocator(locator, credentials);
  const draft = deps.store.epg.draftGuide(sourceId);
  const onBatch = ({ channels, programs }: XmltvBatch) =>
    draft.add(
      channels.map((channel) => ({
        ...channel,
        iconUrl: storablePicture(channel.iconUrl, credentials),
        streamKey: null,
      })),
      programs,
    );
  try {
    const stats = await downloadXmltv(deps, { url, window: guideWindow(deps.now()), onBatch, onProgress });
    if (stats.programs === 0) {
      const hadGuide = (await storedGuideIds(deps, sourceId)).length > 0;
      if (hadGuide) throw new IvroError('epg-unavailable', 'Guide without programmes');
      // Not even its channels are stored: once linked to them, a panel's channels would no longer get their
      // short guides.
      return stats;
    }
    if (!stats.isComplete && (await hasRunningGuide(deps, sourceId))) {
      throw new IvroError('epg-unavailable', 'Guide cut short');
    }
    await draft.publish({ keepStreamGuides: keepStreamGuides || !stats.isComplete, keepsPast });
    return stats;
  } finally {
    await draft.discard();
  }
}
