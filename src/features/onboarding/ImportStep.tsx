/*
 * Shows the last step of the onboarding, first as live progress and then as the outcome.
 * Everything turns on result: while it is null the rows follow the running import, and once it is
 * set they come from the result, joined by the figures, a summary and the button that finishes.
 */
import { StyleSheet } from 'react-native';
import type { ImportResult } from '@/core/import';
import { useImportActivity } from '@/state';
import { Button, T, useLastKnown, useScreenLayout } from '@/ui';
import { Figures } from './Figures';
import { figuresOf, finishedRows, runningRows, summaryOf } from './import-report';
import { ProgressRows } from './ProgressRows';
import { SaveFailure } from './SaveFailure';
import { StepHead } from './StepHead';

type ImportStepProps = {
  result: ImportResult | null;
  languages: readonly string[];
  /**
   * Takes effect only once there is a result; during the import no failure is shown.
   */
  hasSaveFailed: boolean;
  onFinish: () => void;
};

export function ImportStep({ result, languages, hasSaveFailed, onFinish }: ImportStepProps) {
  const { compact } = useScreenLayout();
  // The activity ends a moment before the outcome arrives, and the rows must not blink in between.
  const activity = useLastKnown(useImportActivity());
  const rows = result
    ? finishedRows(result, languages)
    : activity && runningRows(activity.stage, activity.progress);
  // Without a result or any activity seen so far there is nothing to describe, so the step stays
  // blank, heading included.
  if (!rows) return null;

  return (
    <>
      <StepHead step={3} title={result ? 'C’est prêt.' : 'Ivro range vos chaînes…'} />
      <ProgressRows rows={rows} hasNotesBelow={compact && result !== null} />
      {result ? (
        <>
          <Figures figures={figuresOf(result.counts)} />
          <T muted>{summaryOf(result.counts, languages)}</T>
          {hasSaveFailed && <SaveFailure />}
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

/**
 * On compact screens the button keeps the column's full width and gets a fixed height; elsewhere
 * it shrinks to its content on the right.
 */
const styles = StyleSheet.create({
  across: { height: 54 },
  atEnd: { alignSelf: 'flex-end' },
});
