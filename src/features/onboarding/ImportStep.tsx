import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ImportResult } from '@/core/import';
import { useImportActivity } from '@/state';
import { Button, CountUp, colors, fonts, formatCount, glass, shape, T, useScreenLayout } from '@/ui';
import { type Figure, figuresOf, finishedRows, runningRows, summaryOf } from './import-report';
import { ProgressRows } from './ProgressRows';
import { StepHead } from './StepHead';

const FIGURE_PADDING = 14;
const DIGIT_WIDTH = 28;
const GROUP_SPACE_WIDTH = 12;

type ImportStepProps = { result: ImportResult | null; languages: readonly string[]; onFinish: () => void };

export function ImportStep({ result, languages, onFinish }: ImportStepProps) {
  const { compact } = useScreenLayout();
  const activity = useLastActivity();
  const rows = result
    ? finishedRows(result, languages)
    : activity && runningRows(activity.stage, activity.progress);
  if (!rows) return null;

  return (
    <>
      <StepHead step={3} title={result ? 'C’est prêt.' : 'Ivro range vos chaînes…'} />
      <ProgressRows rows={rows} hasNotesBelow={compact && result !== null} />
      {result ? (
        <>
          <Figures figures={figuresOf(result.counts)} />
          <T muted>{summaryOf(result.counts, languages)}</T>
          <Button
            variant="light"
            label="Découvrir Ivro"
            style={compact ? styles.across : styles.atEnd}
            onPress={onFinish}
          />
        </>
      ) : (
        <T muted>La lecture reste possible pendant le rangement.</T>
      )}
    </>
  );
}

/** The activity ends a moment before the outcome arrives, and the rows must not blink in between. */
function useLastActivity() {
  const activity = useImportActivity();
  const [last, setLast] = useState(activity);
  if (activity && activity !== last) setLast(activity);
  return activity ?? last;
}

function Figures({ figures }: { figures: Figure[] }) {
  if (figures.length === 0) return null;
  return (
    <View style={styles.figures}>
      {figures.map(({ label, value }) => (
        <View key={label} accessible style={[styles.figure, { flexBasis: tileWidthFor(value) }]}>
          <CountUp value={value} style={styles.value} />
          <T variant="meta" muted>
            {label}
          </T>
        </View>
      ))}
    </View>
  );
}

/** From the final value, so that the tiles stand still while their figures grow. */
function tileWidthFor(value: number): number {
  const digits = String(value).length;
  const groupSpaces = formatCount(value).length - digits;
  return 2 * FIGURE_PADDING + digits * DIGIT_WIDTH + groupSpaces * GROUP_SPACE_WIDTH;
}

const styles = StyleSheet.create({
  across: { height: 54 },
  atEnd: { alignSelf: 'flex-end' },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  figure: {
    flexGrow: 1,
    minWidth: 120,
    padding: FIGURE_PADDING,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: glass.thin.border,
    backgroundColor: colors.fgSoft,
  },
  value: { fontFamily: fonts.display, fontSize: 44, lineHeight: 52, color: colors.fg },
});
