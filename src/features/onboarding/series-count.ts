import type { ImportResult } from '@/core/import';
import type { Store, VodFilter } from '@/core/store';

const EVERY_WORK: VodFilter = {
  preferredLanguages: [],
  hideOtherLanguages: false,
  includeVostfr: true,
  includeAdult: true,
  audioVersionOrder: [],
  showUntagged: true,
};

/** A playlist lists episodes but no series. After a first import, the library's series are all its own. */
export async function withSeriesCounted(result: ImportResult, vod: Store['vod']): Promise<ImportResult> {
  const { counts } = result;
  if (counts.series > 0 || counts.episodes === 0) return result;
  const { items } = await vod.count('series', EVERY_WORK);
  return { ...result, counts: { ...counts, series: items } };
}
