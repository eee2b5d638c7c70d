/*
 * Shows where playback stands, in one of three forms: a scrub bar when seeking is possible, an
 * empty row while a video's length is awaited, or the live programme's progress with a note that
 * there is no timeshift. PositionRow picks the form from the view, and ScrubRow reads the moving
 * position by itself.
 */
import { StyleSheet, View } from 'react-native';
import { NO_BREAK_SPACE } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import { type PlayerView, seekWindowOf } from '@/features/player/player-view';
import { stageStyles } from '@/features/player/stage-look';
import { usePlayerState } from '@/state';
import { hhmm, Progress, progressOf, stage, Text } from '@/ui';
import { SCRUB_BAR_HEIGHT, ScrubBar } from './ScrubBar';
import { scrubLabels } from './scrub-labels';

type PositionRowProps = {
  view: PlayerView;
  /** Null while it loads. */
  channel: DecoratedChannel | null;
  now: number;
  onSeek(ms: number): void;
};

/** Until the length or the programme is known, an empty row keeps its place: the titles above don't jump. */
export function PositionRow({ view, channel, now, onSeek }: PositionRowProps) {
  // Checked before the live test, so a live stream with a timeshift gets the scrub bar too.
  if (view.canSeek) {
    const label = view.isLive ? 'Position dans le différé' : 'Position dans la vidéo';
    // A drag begun on one episode must not end on the next.
    return <ScrubRow key={view.item?.id} label={label} onSeek={onSeek} />;
  }
  // This row has the scrub bar's height, 22, so swapping one for the other moves nothing.
  if (!view.isLive) return <View style={styles.awaited} />;

  // Undefined while the channel loads, when a blank line stands in. A loaded channel with no
  // current programme leaves just the note.
  const programme = channel?.now;
  return (
    <View style={styles.programme}>
      {!channel && <Text style={stageStyles.figure}>{NO_BREAK_SPACE}</Text>}
      {programme && (
        <View style={styles.row}>
          <Text style={stageStyles.figure}>{hhmm(programme.start)}</Text>
          <View style={styles.bar}>
            <Progress
              label="Position dans le programme"
              value={progressOf(programme.start, programme.end, now)}
              height={5}
              track={stage.scrubTrack}
              fill={stage.white}
            />
          </View>
          <Text style={stageStyles.figure}>{hhmm(programme.end)}</Text>
        </View>
      )}
      <Text style={[stageStyles.note, styles.noTimeshift]}>Différé indisponible</Text>
    </View>
  );
}

function ScrubRow({ label, onSeek }: { label: string; onSeek(ms: number): void }) {
  // Subscribes to the state here, so the row follows the position without PositionRow having to
  // pass it down.
  const state = usePlayerState();
  const seekWindow = seekWindowOf(state);
  // The window is computed from the state, not the view, and can be missing; there is then nothing
  // to scale the bar by.
  if (!seekWindow) return null;
  const { left, right } = scrubLabels(seekWindow, state.positionMs);

  return (
    <View style={styles.row}>
      <Text style={stageStyles.figure}>{left}</Text>
      <ScrubBar seekWindow={seekWindow} positionMs={state.positionMs} label={label} onSeek={onSeek} />
      <Text style={stageStyles.figure}>{right}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  programme: { gap: 10, pointerEvents: 'none' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  bar: { flex: 1 },
  awaited: { height: SCRUB_BAR_HEIGHT },
  noTimeshift: { fontSize: 12, opacity: 0.6 },
});
