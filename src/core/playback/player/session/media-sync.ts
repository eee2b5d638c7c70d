/*
 * Reads the tracks and the seek window from the engine, lets a selector choose among the tracks,
 * and copies the result into the player state when it differs from what is there. The session asks
 * for this when playback starts and at each time report. A choice by the user goes the other way:
 * it is pinned in the selector, then published. The selector is also told before a load or a
 * hand-over, ahead of the tracks of the next stream.
 */
import { isSameJson, type PlayItem, seriesIdOfEpisode } from '@/core/base';
import { isReplayItem } from '@/core/catalogue';
import { EMPTY_TRACKS, type EngineTracks, type SeekWindow } from '@/core/playback/player/engine';
import { guarded } from '@/core/playback/player/guarded';
import type { PlayerState } from '@/core/playback/player/player-state';
import { isSameWindow } from '@/core/playback/player/seek-window';
import { LanguageReporter } from '@/core/playback/player/tracks/language-reporter';
import { TrackSelector } from '@/core/playback/player/tracks/track-selector';
import type { Attempt } from './attempt';
import type { SessionContext } from './context';

/** Follows the tracks and the seek window of the stream, and publishes them when they change. */
export class MediaSync {
  private readonly selector: TrackSelector;
  private readonly reporter: LanguageReporter | null;
  private syncing = false;

  constructor(
    item: PlayItem,
    private readonly context: SessionContext,
  ) {
    this.selector = new TrackSelector(item.id, seriesIdOfEpisode(item.id), context);
    // Live items and replays get no reporter, so readEngine skips the language report for them.
    this.reporter = item.kind === 'live' || isReplayItem(item) ? null : new LanguageReporter(context.deps);
  }

  beforeLoad(): void {
    this.selector.beforeLoad();
  }

  beforeHandOver(): void {
    this.selector.beforeHandOver();
  }

  syncMedia(attempt: Attempt): void {
    // An engine may emit an event on a track selection, which would sync again.
    if (this.syncing || attempt.isOver) return;
    this.syncing = true;
    try {
      this.readEngine(attempt);
    } finally {
      // Without the finally, an error in readEngine would leave the flag set, and each later sync
      // would return at once.
      this.syncing = false;
    }
  }

  selectAudio(id: string): void {
    const { state } = this.context;
    const track = state.current.audioTracks.find((candidate) => candidate.id === id);
    if (!track) return;
    this.selector.pinAudio(track);
    state.publish({ audioTrackId: id });
  }

  selectSubtitle(id: string | null): void {
    const { state } = this.context;
    const track = id === null ? null : state.current.subtitleTracks.find((candidate) => candidate.id === id);
    // Null is a choice of its own, no subtitles. Undefined means that no published track has this
    // id, and the call is ignored.
    if (track === undefined) return;
    this.selector.pinSubtitle(track);
    state.publish({ subtitleTrackId: id });
  }

  private readEngine(attempt: Attempt): void {
    const { engine, state } = this.context;
    const seekWindow = guarded(() => engine.seekWindow(), null);
    const found = guarded(() => engine.getTracks(), EMPTY_TRACKS);
    this.reporter?.report(attempt.candidate.variantId, found);
    const tracks = this.selector.choose(found);
    // Choosing a track can make the engine emit events, so the attempt may have ended since
    // syncMedia checked it.
    if (attempt.isOver || isPublished(state.current, seekWindow, tracks)) return;
    state.publish({
      seekWindow,
      audioTracks: tracks.audio,
      subtitleTracks: tracks.subtitles,
      audioTrackId: tracks.selectedAudioId,
      subtitleTrackId: tracks.selectedSubtitleId,
    });
  }
}

/**
 * Time reports keep coming, and without this check each would publish the same values again.
 */
function isPublished(state: PlayerState, seekWindow: SeekWindow | null, tracks: EngineTracks): boolean {
  return (
    isSameWindow(state.seekWindow, seekWindow) &&
    state.audioTrackId === tracks.selectedAudioId &&
    state.subtitleTrackId === tracks.selectedSubtitleId &&
    // Ids are positions: the next version may have another language in the same place.
    isSameJson(state.audioTracks, tracks.audio) &&
    isSameJson(state.subtitleTracks, tracks.subtitles)
  );
}
