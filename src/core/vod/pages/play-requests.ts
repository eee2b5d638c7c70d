/*
 * Turns a film or an episode into what is needed to play it: the item to show, its variants in
 * order of preference and a start position. Films and episodes both rank their variants through
 * rankedPlayVariants. The request for a following episode first picks that episode among the
 * offered ones, then goes through episodeRequest, so it passes the same visibility check. The
 * result is null when the work can't be seen or no such episode exists.
 */
import {
  dottedLine,
  type EpisodeRef,
  episodeId,
  type PlayItem,
  type PlayRequest,
  type PlayVariant,
  parseEpisodeId,
} from '@/core/base';
import { audioLabel, rankVersions } from '@/core/catalogue';
import type { Store, Variant, Work } from '@/core/store';
import { visibleWork } from '@/core/vod/filters';
import { movieMeta } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { readEpisodeVariants, readOfferedEpisodes } from './listed-episodes';
import { resumeOf } from './resume-point';
import { episodeLabel, episodesOf, episodeTitleOf, seasonsOf } from './seasons';
import { readMovieVersions, readSourceNames, sourceNameOf } from './versions';

export async function movieRequest(
  context: VodContext,
  id: string,
  chosenVariantId?: string,
): Promise<PlayRequest | null> {
  const { store } = context;
  const movie = (await visibleWork(context, 'movie', id))?.movie;
  if (!movie) return null;

  const [ranked, progress, adultIds] = await Promise.all([
    readMovieVersions(store, id).then((versions) => rankedPlayVariants(store, versions)),
    store.history.progress('movie', id),
    store.vod.adultIds('movie', [id]),
  ]);
  // Without a chosen id this matches no variant, and the ranking stays as it is.
  const isChosen = (variant: PlayVariant) => variant.id === chosenVariantId;
  // The chosen variant moves to the front while the others keep their rank: with a, b, c ranked
  // and c chosen, the order is c, a, b. An id that is not among the versions changes nothing, and
  // chosenVariantId is then left out, as spreading false adds no property.
  return {
    item: {
      kind: 'movie',
      id,
      title: movie.title,
      subtitle: movieMeta(movie) || null,
      artworkUrl: artworkOf(movie),
      adult: adultIds.has(id),
    },
    variants: [...ranked.filter(isChosen), ...ranked.filter((variant) => !isChosen(variant))],
    startAtMs: resumeOf(progress)?.positionMs ?? 0,
    ...(ranked.some(isChosen) && { chosenVariantId }),
  };
}

export async function episodeRequest(context: VodContext, ref: EpisodeRef): Promise<PlayRequest | null> {
  const { store } = context;
  const series = (await visibleWork(context, 'series', ref.seriesId))?.series;
  if (!series) return null;
  // This reads all the variants, not just the offered episodes, so an episode left out of the
  // offer for its language can still be played when asked for by number.
  const versions = (await readEpisodeVariants(store, series.id)).filter(
    ({ season, episode }) => season === ref.season && episode === ref.episode,
  );
  if (versions.length === 0) return null;

  const id = episodeId(series.id, ref.season, ref.episode);
  const [variants, progress, adultIds] = await Promise.all([
    rankedPlayVariants(store, versions),
    store.history.progress('series-episode', id),
    store.vod.adultIds('series', [series.id]),
  ]);
  const subtitle = dottedLine(episodeLabel(ref), episodeTitleOf(versions));
  return {
    item: {
      kind: 'series-episode',
      id,
      title: series.title,
      subtitle,
      artworkUrl: artworkOf(series),
      adult: adultIds.has(series.id),
    },
    variants,
    startAtMs: resumeOf(progress)?.positionMs ?? 0,
  };
}

/** The following episode, from its beginning even if part of it was watched. */
export async function episodeAfter(context: VodContext, item: PlayItem): Promise<PlayRequest | null> {
  const ref = parseEpisodeId(item.id);
  if (!ref) return null;
  const { seriesId } = ref;
  // Both helpers keep ascending order, so the first match below is the nearest one. Gaps are
  // skipped: after S1 É9, when no É10 is listed, S2 É1 follows.
  const episodes = episodesOf(seasonsOf(seriesId, await readOfferedEpisodes(context.store, seriesId)));
  // The one that ends isn't always among them.
  const following = episodes.find(
    ({ season, episode }) => season > ref.season || (season === ref.season && episode > ref.episode),
  );
  const request = following && (await episodeRequest(context, following));
  return request ? { ...request, startAtMs: 0 } : null;
}

async function rankedPlayVariants(store: Store, versions: readonly Variant[]): Promise<PlayVariant[]> {
  const [preferences, sourceNames] = await Promise.all([store.kv.preferences(), readSourceNames(store)]);
  return rankVersions(versions, preferences.audioVersionOrder).map(({ version }) => {
    const { id, sourceId, locator, headers, audioVersion, quality } = version;
    const label = dottedLine(
      sourceNameOf(version, sourceNames),
      audioVersion && audioLabel(audioVersion),
      quality,
    );
    return { id, sourceId, locator, headers, label };
  });
}

function artworkOf({ backdropUrl, posterUrl }: Work): string | null {
  return backdropUrl ?? posterUrl;
}
