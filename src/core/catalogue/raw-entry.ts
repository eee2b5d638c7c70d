import type { RawEntry } from '@/core/sources';
import type { Variant } from '@/core/store';

/** As much of its source's entry as the library keeps. */
export function rawEntryOf(variant: Variant): RawEntry {
  const { entryKey, kind, rawName, rawGroup, locator, logoUrl, tvgId, channelNumber } = variant;
  return {
    key: entryKey,
    kind,
    name: rawName,
    group: rawGroup,
    locator,
    logoUrl,
    tvgId,
    channelNumber,
    tvgName: null,
    language: null,
    country: null,
    extra: {},
  };
}
