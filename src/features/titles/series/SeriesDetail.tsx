/*
 * Loads a series by id and shows its page, or the state that explains why there is none. The page
 * gathers the stored view, the extra details from `useFiche`, the marks and the download flow,
 * then hands most of it to `EpisodeList`, which does the scrolling. Everything above the episodes
 * travels as the list's header and the related titles as its footer. Seasons may arrive after the
 * page itself, so placeholders hold the place of the play button and the episodes meanwhile.
 */
import { StyleSheet, View } from 'react-native';
import { audioLabel } from '@/core/catalogue';
import type { Series } from '@/core/store';
import { episodesLeft, episodesLeftLine, type SeriesView } from '@/core/vod';
import { useDownloadFlow } from '@/features/downloads';
import { peopleOf } from '@/features/titles/credits/people';
import { useFiche } from '@/features/titles/credits/useFiche';
import { QBadge } from '@/features/titles/page/badges';
import { DetailState } from '@/features/titles/page/DetailState';
import { genresLine } from '@/features/titles/page/facts';
import { RelatedRails } from '@/features/titles/page/RelatedRails';
import { TitleSection } from '@/features/titles/page/TitleSection';
import { isAdult, TitleTop } from '@/features/titles/page/TitleTop';
import { TrailerButton } from '@/features/titles/page/TrailerButton';
import { useMarks } from '@/features/titles/page/useMarks';
import { Button, IconButton, LoadFailure, radius, Skeleton, shape, T, useScreenLayout } from '@/ui';
import { EpisodeList } from './EpisodeList';
import { continueLabel, seasonsLine } from './episode-copy';
import { SeriesDownloadMenu } from './SeriesDownloadMenu';
import { useEpisodeActions } from './useEpisodeActions';
import { type SeriesData, useSeries } from './useSeries';

/**
 * Data wins over an error: once there is a series to show, a failed load does not replace the
 * page.
 */
export function SeriesDetail({ id }: { id: string }) {
  const { data, loading, error, retry } = useSeries(id);
  if (data) return <SeriesPage {...data} onRetry={retry} />;
  // Undefined data means no answer yet, while null is an answer without a series. Only the first
  // may show as loading; the second ends up as content no longer available.
  return (
    <DetailState
      loading={loading && data === undefined}
      failed={error !== null}
      onRetry={retry}
      back="/series"
    />
  );
}

function SeriesPage({ view, episodes, onRetry }: SeriesData & { onRetry: () => void }) {
  const { series, seasons, next, favorite, watchlist } = view;
  const { id } = series;
  const fiche = useFiche('series', id);
  // One flow for the whole page: the menu and the episode cards share its `start`, and its sheet
  // is mounted once, beside the list.
  const download = useDownloadFlow();
  const { toggleFavorite, toggleListed } = useMarks('series', id);
  // Computed again when the fiche arrives, so names may appear after the first render.
  const people = peopleOf(series, fiche);
  // Stored seasons are shown even while the provider is being asked; the placeholders are only for
  // a series with none yet.
  const isWaiting = episodes === 'asking' && seasons.length === 0;

  // The play slot has three outcomes: a placeholder while waiting, the button when there is a next
  // episode, and nothing otherwise. A failed request adds its notice here, above whatever seasons
  // are already stored, so those stay usable.
  const header = (
    <>
      <TitleTop
        work={series}
        parent="/series"
        people={people}
        facts={<SeriesFacts series={series} />}
        play={isWaiting ? <PlaySkeleton /> : next && <PlayNext view={view} />}
        actions={
          <>
            <IconButton
              kind="round"
              icon={favorite ? 'heartFull' : 'heart'}
              label={favorite ? 'Retirer des favoris' : 'Favori'}
              pressedState={favorite}
              onPress={toggleFavorite}
            />
            <IconButton
              kind="round"
              icon="plus"
              label={watchlist ? 'Retirer de la liste' : 'À regarder'}
              pressedState={watchlist}
              onPress={() => toggleListed('watchlist')}
            />
            <SeriesDownloadMenu
              seriesId={id}
              seasons={seasons}
              isWaiting={isWaiting}
              next={next}
              onStart={download.start}
            />
            {fiche?.trailerId ? <TrailerButton videoId={fiche.trailerId} /> : null}
          </>
        }
      />
      <TitleSection title="Épisodes" why="Progression retenue automatiquement">
        {isWaiting && <EpisodeSkeletons />}
        {episodes === 'failed' && (
          <LoadFailure
            title="Épisodes indisponibles"
            text="Le fournisseur ne renvoie pas les épisodes pour le moment. Les épisodes déjà chargés restent lisibles."
            onRetry={onRetry}
          />
        )}
      </TitleSection>
    </>
  );

  // `isAdult` is worked out from the series and applies to every episode, since the cards receive
  // it as a plain flag.
  return (
    <>
      <EpisodeList
        seriesId={id}
        seasons={seasons}
        next={next}
        adult={isAdult(series)}
        onDownload={download.start}
        header={header}
        footer={<RelatedRails kind="series" id={id} people={people} similar={view.similar} />}
      />
      {download.sheet}
    </>
  );
}

/**
 * Shows the year, the seasons, the genres and one audio badge. Empty texts are filtered out, so a
 * series without genres leaves no blank item in the row.
 */
function SeriesFacts({ series }: { series: Series }) {
  // Only the first audio version gets a badge; an empty list gives undefined and no badge.
  const [audio] = series.audioVersions;
  return (
    <>
      {series.year ? (
        <T variant="meta" style={styles.year}>
          {series.year}
        </T>
      ) : null}
      {[seasonsLine(series), genresLine(series.genres)].filter(Boolean).map((fact) => (
        <T key={fact} variant="meta" muted>
          {fact}
        </T>
      ))}
      {audio && <QBadge label={audioLabel(audio)} />}
    </>
  );
}

/**
 * The count of episodes left is tested against null, not for truth, so a count of 0 still gets its
 * line.
 */
function PlayNext({ view: { series, seasons, next } }: { view: SeriesView }) {
  const { play } = useEpisodeActions(series.id);
  const left = episodesLeft(seasons);
  return (
    <>
      {next && <Button icon="play" label={continueLabel(next)} onPress={() => play(next)} />}
      {left !== null && (
        <T variant="meta" muted style={styles.left}>
          {episodesLeftLine(left)}
        </T>
      )}
    </>
  );
}

/**
 * Takes the full width on a compact page, as the play slot has a line to itself there.
 */
function PlaySkeleton() {
  const { compact } = useScreenLayout();
  return <Skeleton width={compact ? '100%' : 180} height={48} rounded={radius.pill} />;
}

/**
 * Grouped as a single progress bar for screen readers, so the wait is announced once and not for
 * each of the three blocks.
 */
function EpisodeSkeletons() {
  const { pad } = useScreenLayout();
  return (
    <View
      accessible
      role="progressbar"
      aria-label="Chargement"
      style={[styles.skeletons, { paddingHorizontal: pad }]}
    >
      {[1, 2, 3].map((place) => (
        <Skeleton key={place} width="100%" height={85} rounded={shape.card} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  year: { fontWeight: '700' },
  left: { textAlign: 'center' },
  skeletons: { gap: 10 },
});
