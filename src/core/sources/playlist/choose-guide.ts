/*
 * Picks one guide address by its file name alone, considering only the files in the same folder as
 * the first address. An empty list gives undefined.
 */
import { parseUrl } from '@/core/base';
import { percentDecode, withoutQuery } from '@/core/sources/locators/address-text';

/**
 * No letter may touch the two capitals: "FR_1.xml" matches, "AFRICA1.xml" does not.
 */
const FRENCH = /(?<!\p{L})FR(?!\p{L})/u;

/** Free lists may announce a hundred guides, one for each country: the French one, else the first. */
export function chooseGuide(addresses: readonly string[]): string | undefined {
  const [first] = addresses;
  if (first === undefined) return undefined;
  const { folder } = placeOf(first);
  const french = addresses.find((address) => {
    const place = placeOf(address);
    return place.folder === folder && FRENCH.test(place.file);
  });
  return french ?? first;
}

function placeOf(address: string): { folder: string; file: string } {
  // The query goes first, so that a slash or a country inside it cannot count.
  const path = withoutQuery(parseUrl(address)?.href ?? address);
  const fileStart = path.lastIndexOf('/') + 1;
  const file = path.slice(fileStart);
  return { folder: path.slice(0, fileStart), file: percentDecode(file) ?? file };
}
