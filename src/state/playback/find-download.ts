import { LOCAL_SOURCE_ID, type PlayRequest, type PlayVariant } from '@/core/base';
import type { IvroServices } from '@/core/services';
import type { TvOutput } from '@/platform';

export type FindDownload = (request: PlayRequest) => Promise<PlayRequest>;

type FindDownloadDeps = {
  downloads: Pick<IvroServices['downloads'], 'localRequest'>;
  tv: Pick<TvOutput, 'route'>;
};

/**
 * Adds the downloaded file of a film or an episode. It comes first, except while a television plays, which can't
 * reach the phone's files: the next episode of a series would leave it for the phone.
 */
export function findDownloadWith({ downloads, tv }: FindDownloadDeps): FindDownload {
  return async (request) => {
    const found = await downloads.localRequest(request);
    if (tv.route().kind === 'here') return found;
    const isFile = ({ sourceId }: PlayVariant) => sourceId === LOCAL_SOURCE_ID;
    const streams = found.variants.filter((variant) => !isFile(variant));
    return { ...found, variants: [...streams, ...found.variants.filter(isFile)] };
  };
}
