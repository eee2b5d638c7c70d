import { StyleSheet, View } from 'react-native';
import type { Program } from '@/core/store';
import { type PlayerView, seekWindowOf } from '@/features/player/player-view';
import { stageStyles } from '@/features/player/stage-look';
import { usePlayerState } from '@/state';
import { hhmm, Progress, progressOf, stage, Text } from '@/ui';
import { ScrubBar } from './ScrubBar';
import { scrubLabels } from './scrub-labels';

type PositionRowProps = {
  view: PlayerView;
  programme: Program | null;
  now: number;
  onSeek(ms: number): void;
};

export function PositionRow({ view, programme, now, onSeek }: PositionRowProps) {
  if (view.canSeek) {
    const label = view.isLive ? 'Position dans le différé' : 'Position dans la vidéo';
    // A drag begun on one episode must not end on the next.
    return <ScrubRow key={view.item?.id} label={label} onSeek={onSeek} />;
  }
  if (!view.isLive) return null;

  return (
    <View style={styles.programme}>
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
  const state = usePlayerState();
  const seekWindow = seekWindowOf(state);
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
  noTimeshift: { fontSize: 12, opacity: 0.6 },
});
