/*
 * Renders a series' page as one scrolling list: the given header, the season bar, the episodes of
 * one season, then the footer. It holds two pieces of state, the season chosen and the episode
 * whose menu is open. Playing and marking go through `useEpisodeActions`, while downloads are
 * handed to the caller's `onDownload`, which decides when the queued work runs.
 */
import { type ReactElement, useState } from 'react';
import type { NextEpisode, Season, SeasonEpisode } from '@/core/vod';
import { EpisodeDownload, type StartDownload } from '@/features/downloads';
import { useApp } from '@/state';
import { Button, GridScreen, Sheet, useLastKnown } from '@/ui';
import { EpisodeCard } from './EpisodeCard';
import { episodeTitle } from './episode-copy';
import { SeasonBar } from './SeasonBar';
import { useEpisodeActions } from './useEpisodeActions';

/**
 * One shared array, so that a series without seasons does not hand the list new data at each
 * render.
 */
const NO_EPISODES: readonly SeasonEpisode[] = [];

type EpisodeListProps = {
  seriesId: string;
  seasons: readonly Season[];
  next: NextEpisode | null;
  adult: boolean;
  onDownload: StartDownload;
  /**
   * The rest of the page: the list is what scrolls, so that a long season is rendered as it scrolls into
   * view.
   */
  header: ReactElement;
  footer: ReactElement;
};

export function EpisodeList({
  seriesId,
  seasons,
  next,
  adult,
  onDownload,
  header,
  footer,
}: EpisodeListProps) {
  const { downloads } = useApp().services;
  const { play, markSeen } = useEpisodeActions(seriesId);
  // A season number, not an index. It stays null until the user picks one.
  const [chosen, setChosen] = useState<number | null>(null);
  const [pressed, setPressed] = useState<SeasonEpisode | null>(null);
  // The sheet's content comes from this and its visibility from `pressed`, so closing it does not
  // take the row away at once.
  const inSheet = useLastKnown(pressed);
  // Falls back to the first season when none is chosen or the chosen one is no longer in the list.
  // With no seasons it is undefined, and both the bar and the episodes are left out.
  const shown = seasons.find(({ number }) => number === chosen) ?? seasons[0];

  // Marks the whole season in one call, with one message for all of it.
  function markSeason({ number, episodes }: Season, isSeen: boolean): void {
    const all = episodes.map(({ episode }) => episode);
    markSeen(all, isSeen, `Saison ${number} marquée comme ${isSeen ? 'vue' : 'non vue'}`);
  }

  // Season and episode number are compared together, because episode numbers repeat from one
  // season to the next. Without a `next`, the season test already fails and no card is
  // highlighted.
  function renderEpisode({ item }: { item: SeasonEpisode }) {
    const { episode } = item;
    return (
      <EpisodeCard
        row={item}
        adult={adult}
        isNext={episode.season === next?.season && episode.episode === next.episode}
        onPlay={() => play(episode)}
        onMenu={() => setPressed(item)}
        download={
          <EpisodeDownload
            itemId={episode.id}
            title={`${episodeTitle(episode)}, saison ${episode.season}`}
            onStart={() => onDownload(() => downloads.enqueueEpisodes(seriesId, [episode]))}
          />
        }
      />
    );
  }

  return (
    <>
      <GridScreen
        columns={1}
        gap={10}
        data={shown?.episodes ?? NO_EPISODES}
        keyExtractor={({ episode }) => episode.id}
        renderItem={renderEpisode}
        header={
          <>
            {header}
            {shown && (
              <SeasonBar
                seasons={seasons}
                shown={shown}
                onChoose={setChosen}
                onMark={(isSeen) => markSeason(shown, isSeen)}
              />
            )}
          </>
        }
        footer={footer}
      />
      {inSheet && <EpisodeSheet row={inSheet} visible={pressed !== null} onClose={() => setPressed(null)} />}
    </>
  );
}

/**
 * The menu opened by a long press. The icon, the label and the action all derive from the same
 * `seen`, so the button does what it says.
 */
function EpisodeSheet({
  row,
  visible,
  onClose,
}: {
  row: SeasonEpisode;
  visible: boolean;
  onClose: () => void;
}) {
  const { episode, seen, resume } = row;
  const { play, markSeen } = useEpisodeActions(episode.seriesId);
  return (
    <Sheet
      visible={visible}
      title={episodeTitle(episode)}
      sub={`Saison ${episode.season} · Épisode ${episode.episode}`}
      onClose={onClose}
      actions={
        <>
          <Button
            variant="line"
            icon={seen ? 'x' : 'check'}
            label={seen ? 'Marquer comme non vu' : 'Marquer comme vu'}
            onPress={() => {
              // Closes first, so the sheet does not wait for the change to be stored.
              onClose();
              markSeen([episode], !seen, seen ? 'Marqué comme non vu' : 'Marqué comme vu');
            }}
          />
          <Button
            icon="play"
            label={resume ? 'Reprendre' : 'Lire'}
            onPress={() => {
              // Closed before playback starts, so the sheet is not left open over it.
              onClose();
              void play(episode);
            }}
          />
        </>
      }
    />
  );
}
