/*
 * Renders a button and the sheet it opens, from which the viewer queues either the next few
 * episodes of a series or a whole season. Both choices close the sheet, work out a list of
 * episodes, and hand `onStart` a function that does the enqueueing, so the parent decides when it
 * runs. A long season passes through a confirmation dialog in between.
 */
import { useState } from 'react';
import { type EpisodeRef, heldKey, nextEpisodesToDownload } from '@/core/downloads';
import { episodesOf, type NextEpisode, type Season } from '@/core/vod';
import { type StartDownload, useDownloadsSupported } from '@/features/downloads';
import { useApp } from '@/state';
import { Button, colors, confirmDialog, Icon, List, Row, RowBody, Sheet } from '@/ui';
import { episodesCount } from './episode-copy';

const NEXT_EPISODES = 3;
/**
 * Inclusive: a season of 5 episodes starts at once, one of 6 asks first.
 */
const CONFIRM_FROM_EPISODES = 6;

type SeriesDownloadMenuProps = {
  seriesId: string;
  seasons: readonly Season[];
  /** The button then keeps its place, or those beside it would move. */
  isWaiting: boolean;
  next: NextEpisode | null;
  onStart: StartDownload;
};

export function SeriesDownloadMenu(props: SeriesDownloadMenuProps) {
  const { seriesId, seasons, isWaiting, next, onStart } = props;
  const { downloads } = useApp().services;
  const [isOpen, setOpen] = useState(false);
  // The hook stands first in the condition so that it runs on every render; behind the `||` it
  // would be skipped at times and break the order of hooks. With no seasons yet, the button stays
  // while `isWaiting` holds.
  if (!useDownloadsSupported() || (seasons.length === 0 && !isWaiting)) return null;

  const close = () => setOpen(false);
  const start = (refs: readonly EpisodeRef[]) => onStart(() => downloads.enqueueEpisodes(seriesId, refs));

  function downloadNext(): void {
    close();
    // Read at the tap and not during render, so the choice rests on what is held at that moment.
    const { heldIds } = downloads.getView();
    const episodes = episodesOf(seasons).map(({ episode, seen }) => ({ ...episode, seen }));
    // `heldIds` holds episode ids, while the selection is given keys made by `heldKey`, so the
    // held episodes are filtered by id and then turned into keys.
    const held = new Set(episodes.filter(({ id }) => heldIds.has(id)).map(heldKey));
    start(nextEpisodesToDownload(episodes, next, NEXT_EPISODES, held));
  }

  async function downloadSeason(season: Season): Promise<void> {
    close();
    // The sheet is already closed when the dialog opens, so a refusal returns the viewer to the
    // page, with nothing started.
    if (season.episodes.length >= CONFIRM_FROM_EPISODES && !(await confirmSeason(season))) return;
    start(season.episodes.map(({ episode }) => episode));
  }

  return (
    <>
      <Button
        variant="line"
        icon="download"
        label="Télécharger"
        disabled={isWaiting}
        accessibilityLabel="Télécharger des épisodes pour les regarder sans internet"
        onPress={() => setOpen(true)}
      />
      <Sheet
        visible={isOpen}
        title="Télécharger des épisodes"
        sub="Pour les regarder sans internet. Un seul à la fois."
        onClose={close}
        actions={<Button variant="line" label="Fermer" onPress={close} />}
      >
        <List>
          <Choice
            label={`Les ${NEXT_EPISODES} prochains épisodes`}
            hint={next ? `À partir de S${next.season} É${next.episode}` : 'À partir du premier'}
            onPress={downloadNext}
          />
          {seasons.map((season) => (
            <Choice
              key={season.number}
              label={`Saison ${season.number}`}
              hint={episodesCount(season.episodes.length)}
              onPress={() => downloadSeason(season)}
            />
          ))}
        </List>
      </Sheet>
    </>
  );
}

function Choice({ label, hint, onPress }: { label: string; hint: string; onPress: () => void }) {
  return (
    <Row label={`${label}, ${hint}`} onPress={onPress}>
      <Icon name="download" />
      <RowBody title={label} hint={hint} />
      <Icon name="right" size={16} color={colors.muted} />
    </Row>
  );
}

function confirmSeason({ number, episodes }: Season): Promise<boolean> {
  return confirmDialog({
    title: `Télécharger la saison ${number} ?`,
    message: `${episodesCount(episodes.length)} seront ajoutés, un à la fois. Ivro s’arrête si l’espace réservé aux téléchargements est plein.`,
    accept: 'Télécharger',
    cancel: 'Annuler',
  });
}
