/*
 * Draws one programme as a row: its start time, its title and description, and whatever the caller
 * puts at the end. It has no state and handles no press, so a list can use it as it is or wrap it
 * in a button, as the replays do.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Program } from '@/core/store';
import { FrenchLine } from '@/features/languages';
import { colors, hhmm, semantic, T } from '@/ui';

/**
 * The optional flags affect colour only: isOnAir that of the time, isActive that of the
 * background.
 */
type ProgramLineProps = {
  program: Program;
  adult: boolean;
  descriptionLines: number;
  isOnAir?: boolean;
  isActive?: boolean;
  trailing?: ReactNode;
};

export function ProgramLine({
  program,
  adult,
  descriptionLines,
  isOnAir,
  isActive,
  trailing,
}: ProgramLineProps) {
  // The const assertion keeps "browse" a literal type, which would otherwise widen to string
  // before being spread into both lines.
  const french = { surface: 'browse', adult } as const;
  return (
    <View style={[styles.row, isActive && styles.active]}>
      <T variant="mono" color={isOnAir ? semantic.live : colors.muted} style={styles.time}>
        {hhmm(program.start)}
      </T>
      <View style={styles.texts}>
        <FrenchLine
          {...french}
          text={program.title}
          kind="programmeTitle"
          numberOfLines={1}
          style={styles.title}
        />
        <FrenchLine
          {...french}
          text={program.description}
          kind="description"
          numberOfLines={descriptionLines}
          style={styles.description}
        />
      </View>
      {trailing}
    </View>
  );
}

/**
 * The time is held at the top and shares the title's line height of 20, so the two line up even
 * when the description makes the row taller.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 14,
    paddingVertical: 12,
    backgroundColor: colors.surface,
  },
  active: { backgroundColor: colors.cardHover },
  time: { alignSelf: 'flex-start', fontSize: 13, lineHeight: 20 },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: colors.fg },
  description: { fontSize: 12.5, lineHeight: 17, color: colors.muted },
});
