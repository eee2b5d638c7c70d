import { readSourceSecret, type SourceSecret } from '@/core/device';
import type { Locator, StreamCredentials } from '@/core/sources';
import type { GuideDeps, GuideOutcome, GuideProgressListener, PanelGuideOutcome } from './guide-types';
import { importPanelGuides } from './import-panel-guides';
import { importXmltv } from './import-xmltv';
import { relinkGuide } from './relink-guide';
import { guideLanguages } from './stored-guide';

/** The guide steps of an import. */
export class GuideImporter {
  constructor(private readonly deps: GuideDeps) {}

  /** Replaces the source's whole guide. Never rejects: a failure is in the outcome, and the old guide stays. */
  importEpg(
    sourceId: string,
    locator: Locator,
    credentials: StreamCredentials | null,
    onProgress?: GuideProgressListener,
  ): Promise<GuideOutcome> {
    return importXmltv(this.deps, { sourceId, locator, credentials, keepStreamGuides: false }, onProgress);
  }

  /** Reads the stored guide address again. No panel step follows, so the panel's short guides stay. */
  async refreshEpg(sourceId: string, onProgress?: GuideProgressListener): Promise<GuideOutcome | null> {
    const secret = await readSourceSecret(this.deps.secrets, sourceId);
    if (!secret?.epgUrl) return null;
    const request = {
      sourceId,
      locator: secret.epgUrl,
      credentials: secret.streamCredentials,
      keepStreamGuides: true,
    };
    return importXmltv(this.deps, request, onProgress);
  }

  /** Asks a panel for the short guides of popular channels that have no guide. Never rejects. */
  importApiGuide(
    sourceId: string,
    secret: SourceSecret,
    onProgress?: GuideProgressListener,
  ): Promise<PanelGuideOutcome> {
    return importPanelGuides(this.deps, sourceId, secret, onProgress);
  }

  /** Relinks every library channel and returns the number of links. */
  relinkGuide(): Promise<number> {
    return relinkGuide(this.deps);
  }

  guideLanguages(epgChannelIds: readonly string[]): Promise<Map<string, string>> {
    return guideLanguages(this.deps, epgChannelIds);
  }
}
