/*
 * Draws the two bars that float over the story: progress and the close button above, navigation or
 * sharing below. Both are stateless; the position comes in as `index`, and taps go back through
 * callbacks. Each adds the safe-area insets to its own margins, as it is positioned absolutely.
 */
import { StyleSheet, View } from 'react-native';
import { AlertText, Button, colors, IconButton, space, stage, useSafeInsets } from '@/ui';
import type { YearCardKind } from './story-rules';

const SIDE_MARGIN = 20;

type TopBarProps = { cards: readonly YearCardKind[]; index: number; onClose(): void };

/**
 * Segments light up to and including the current one: at `index` 2 of 7 cards, three are lit and
 * the label reads "Carte 3 sur 7". With no cards, the close button remains alone on the right.
 * Cards serve as keys, so none may occur twice.
 */
export function TopBar({ cards, index, onClose }: TopBarProps) {
  const { top, left, right } = useSafeInsets();
  return (
    <View style={[styles.top, { top: top + space.s3, left: left + SIDE_MARGIN, right: right + space.s2 }]}>
      {cards.length > 0 && (
        <View
          accessible
          role="img"
          aria-label={`Carte ${index + 1} sur ${cards.length}`}
          style={styles.progress}
        >
          {cards.map((card, position) => (
            <View key={card} style={[styles.segment, position <= index && styles.lit]} />
          ))}
        </View>
      )}
      <IconButton kind="stage" icon="x" label="Fermer" onPress={onClose} />
    </View>
  );
}

type BottomBarProps = {
  index: number;
  isLast: boolean;
  /**
   * Appears on the last card only; null means there is nothing to say.
   */
  note: string | null;
  /**
   * Receives an unchecked position: "previous" on the first card asks for -1. The receiver has to
   * bring it into range.
   */
  onMove(index: number): void;
  onShare(): void;
};

export function BottomBar({ index, isLast, note, onMove, onShare }: BottomBarProps) {
  const { bottom, left, right } = useSafeInsets();
  return (
    <View
      style={[styles.bottom, { bottom: bottom + 18, left: left + SIDE_MARGIN, right: right + SIDE_MARGIN }]}
    >
      {isLast && note !== null && <AlertText text={note} style={styles.note} />}
      {isLast ? (
        <View style={styles.buttons}>
          <Button icon="link" label="Partager" onPress={onShare} />
          <Button variant="ghost" label="Revoir" onPress={() => onMove(0)} />
        </View>
      ) : (
        <View style={styles.buttons}>
          <IconButton kind="round" icon="left" label="Carte précédente" onPress={() => onMove(index - 1)} />
          <IconButton kind="round" icon="right" label="Carte suivante" onPress={() => onMove(index + 1)} />
        </View>
      )}
    </View>
  );
}

/**
 * With `box-none` the bars themselves take no touches, only their buttons do, so a tap beside a
 * button reaches the page underneath. The progress segments take none at all.
 */
const styles = StyleSheet.create({
  top: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.s2,
    pointerEvents: 'box-none',
  },
  progress: { flex: 1, flexDirection: 'row', gap: space.s1, pointerEvents: 'none' },
  segment: { flex: 1, height: 3, borderRadius: 2, backgroundColor: '#FFFFFF3D' },
  lit: { backgroundColor: colors.fg },
  bottom: { position: 'absolute', alignItems: 'center', gap: space.s2, pointerEvents: 'box-none' },
  note: { fontSize: 14, lineHeight: 20, textAlign: 'center', color: stage.white },
  buttons: { flexDirection: 'row', gap: space.s3 },
});
