import { countryOfId } from '@/core/import/guide/guide-ids';
import type { ChannelVariant } from '@/core/store';

type Version = Pick<ChannelVariant, 'country' | 'tvgId'>;

/**
 * Lists offer "BE| TF1" and "CH| TF1" beside "FR| TF1", and all of them are one channel. Its guide ids help
 * to tell which country comes first, but add none: lists copy them from one channel to the next.
 */
export function channelCountries(versions: readonly Version[]): string[] {
  const marked = new Set(versions.map(({ country }) => country));
  if (marked.size < 2) return [...marked].filter((country) => country !== null);

  const idCountries = versions.map(({ tvgId }) => (tvgId ? countryOfId(tvgId) : null));
  const ownCountries = versions.map(({ country }, index) => country ?? idCountries[index]);
  const votes = new Map<string, number>();
  for (const country of ownCountries) if (country) votes.set(country, 0);
  for (const country of [...ownCountries, ...idCountries]) {
    const count = country ? votes.get(country) : undefined;
    if (country && count !== undefined) votes.set(country, count + 1);
  }
  return [...votes].sort(([, a], [, b]) => b - a).map(([country]) => country);
}
