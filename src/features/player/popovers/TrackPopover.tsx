/*
 * Lists media tracks, with an optional first line that selects none. The selection belongs to the
 * caller: a press passes a track's id, or null for the off line, to onSelect, and selectedId comes
 * back to place the check.
 */
import { StyleSheet } from 'react-native';
import { type MediaTrack, trackPresentation } from '@/core/playback';
import { stageStyles } from '@/features/player/stage-look';
import { Text } from '@/ui';
import { PopoverFrame } from './PopoverFrame';
import { PopoverLine } from './PopoverLine';

type TrackPopoverProps = {
  title: string;
  tracks: readonly MediaTrack[];
  /**
   * Null checks the off line; in a list without one, nothing is checked.
   */
  selectedId: string | null;
  /**
   * Shown when there are no tracks, below the off line if there is one, as the two conditions are
   * independent.
   */
  empty: string;
  /** The line that selects no track, in a list that has one. */
  offLabel: string | null;
  onSelect(id: string | null): void;
};

export function TrackPopover({ title, tracks, selectedId, empty, offLabel, onSelect }: TrackPopoverProps) {
  return (
    <PopoverFrame label={title} header={title}>
      {offLabel !== null && (
        <PopoverLine title={offLabel} isSelected={selectedId === null} onPress={() => onSelect(null)} />
      )}
      {tracks.length === 0 && <Text style={[stageStyles.note, styles.empty]}>{empty}</Text>}
      {tracks.map((track) => {
        const { title: name, technical } = trackPresentation(track);
        return (
          <PopoverLine
            key={track.id}
            title={name}
            detail={technical}
            isDetailTechnical
            isSelected={track.id === selectedId}
            onPress={() => onSelect(track.id)}
          />
        );
      })}
    </PopoverFrame>
  );
}

const styles = StyleSheet.create({
  empty: { padding: 12 },
});
