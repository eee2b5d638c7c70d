/*
 * Loads one film and shows its page: play, marks, download, trailer, versions and related titles.
 * The outer component handles loading and failure, and mounts the page only once there is a view.
 * The page then fetches the extra credits separately, so it can be used before they arrive.
 * Playing goes through one function, with or without a chosen version.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { withDe } from '@/core/base';
import type { MovieView } from '@/core/vod';
import { DownloadButton, useDownloadFlow } from '@/features/downloads';
import { peopleOf } from '@/features/titles/credits/people';
import { useFiche } from '@/features/titles/credits/useFiche';
import { QBadge } from '@/features/titles/page/badges';
import { DetailState } from '@/features/titles/page/DetailState';
import { ficheFacts } from '@/features/titles/page/facts';
import { RelatedRails } from '@/features/titles/page/RelatedRails';
import { TitleSection } from '@/features/titles/page/TitleSection';
import { isAdult, TitleTop } from '@/features/titles/page/TitleTop';
import { TrailerButton } from '@/features/titles/page/TrailerButton';
import { useMarks } from '@/features/titles/page/useMarks';
import { useApp, useScreenData, useVodLanguagesVersion } from '@/state';
import { Button, haptic, LabelledToggle, plural, Screen, Sheet, T, useScreenLayout } from '@/ui';
import { playLabel, versionBadges } from './film-copy';
import { VersionList } from './VersionList';

export function MovieDetail({ id }: { id: string }) {
  // An empty id gives null without a read. The view is read again when the id or the version of
  // the VOD languages changes.
  const { data, loading, error, reload } = useScreenData(
    async ({ vod }) => (id ? vod.movie(id) : null),
    [id],
    {
      reloadOn: [useVodLanguagesVersion()],
      // False only for a loaded film that counts as adult.
      keepWhenLocked: (view) => view === null || !isAdult(view.movie),
    },
  );
  // Data wins over loading and errors, so a page already shown stays in place during a reload.
  if (data) return <MoviePage view={data} />;
  return (
    <DetailState
      loading={loading && data === undefined}
      failed={error !== null}
      onRetry={reload}
      back="/movies"
    />
  );
}

/**
 * Kept apart from the loader so that its hooks run only with a film in hand.
 */
function MoviePage({ view }: { view: MovieView }) {
  const { movie, versions } = view;
  const { id, title } = movie;
  const { services, playVod } = useApp();
  const { compact, pad } = useScreenLayout();
  // Null at first and after a failure. The film's own people are used meanwhile, and the trailer
  // button appears only when a trailer id is known.
  const fiche = useFiche('movie', id);
  const download = useDownloadFlow();
  const [isChoosing, setChoosing] = useState(false);

  const people = peopleOf(movie, fiche);
  const facts = ficheFacts(movie);
  // With a single version there is nothing to choose, so both the button that opens the sheet and
  // the section in the page are left out.
  const hasChoice = versions.length > 1;
  // Without a variant id, the choice of version is left to movieRequest. The play button wraps
  // this call in its own function so that the press event isn't taken for a variant id.
  const play = (variantId?: string) => playVod(services.vod.movieRequest(id, variantId));
  const closeChoice = () => setChoosing(false);

  return (
    <Screen>
      <TitleTop
        work={movie}
        parent="/movies"
        fullTitle
        people={people}
        facts={
          <>
            {facts ? (
              <T variant="meta" muted>
                {facts}
              </T>
            ) : null}
            {versionBadges(versions).map((label) => (
              <QBadge key={label} label={label} />
            ))}
          </>
        }
        play={<Button icon="play" label={playLabel(view.resume)} onPress={() => play()} />}
        actions={
          <>
            <MovieMarks view={view} wide={!compact} />
            <DownloadButton
              itemId={id}
              title={title}
              wide={!compact}
              onStart={() => download.start(() => services.downloads.enqueueMovie(id))}
            />
            {fiche?.trailerId ? <TrailerButton videoId={fiche.trailerId} /> : null}
            {hasChoice && (
              <Button
                variant="text"
                label={plural(versions.length, 'version', 'versions')}
                hitSlop={8}
                onPress={() => setChoosing(true)}
              />
            )}
          </>
        }
      />
      {hasChoice && (
        <TitleSection title="Versions regroupées" why="Ivro lit la meilleure automatiquement">
          <View style={[styles.versions, { marginHorizontal: pad }]}>
            <VersionList rows={versions} onChoose={play} />
          </View>
        </TitleSection>
      )}
      <RelatedRails kind="movie" id={id} people={people} similar={view.similar} />
      <Sheet
        visible={isChoosing}
        title={`Versions ${withDe(title)}`}
        sub="Ivro lit la première version stable, selon votre ordre audio."
        onClose={closeChoice}
        actions={<Button variant="line" label="Fermer" onPress={closeChoice} />}
      >
        <VersionList
          rows={versions}
          onChoose={(variantId) => {
            // Closes the sheet first, so that it isn't left open over the page once playback has
            // been requested.
            closeChoice();
            // The result isn't awaited: the sheet has nothing more to do with it.
            void play(variantId);
          }}
        />
      </Sheet>
      {download.sheet}
    </Screen>
  );
}

/**
 * The three toggles take their position from the view and hold no state of their own, so a mark
 * changes on screen only when a new view is passed in.
 */
function MovieMarks({ view, wide }: { view: MovieView; wide: boolean }) {
  const { movie, favorite, watchlist, seen } = view;
  // Favourites have their own toggle, while "watchlist" and "seen" are two lists handled by the
  // same function.
  const { toggleFavorite, toggleListed } = useMarks('movie', movie.id);
  return (
    <>
      <LabelledToggle
        icon={favorite ? 'heartFull' : 'heart'}
        label={favorite ? 'Retirer des favoris' : 'Ajouter aux favoris'}
        short="Favori"
        on={favorite}
        wide={wide}
        onPress={async () => (await toggleFavorite()) && haptic('success')}
      />
      <LabelledToggle
        icon="plus"
        label={watchlist ? 'Retirer de « À regarder »' : 'Ajouter à « À regarder »'}
        short="À regarder"
        on={watchlist}
        wide={wide}
        onPress={() => toggleListed('watchlist')}
      />
      <LabelledToggle
        icon="check"
        label={seen ? 'Marquer comme non vu' : 'Marquer comme vu'}
        short={seen ? 'Vu' : 'Déjà vu'}
        on={seen}
        wide={wide}
        onPress={() => toggleListed('seen')}
      />
    </>
  );
}

const styles = StyleSheet.create({
  versions: { maxWidth: 760 },
});
