import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Program } from '@/core/store';
import { MatchCard, ScorePill, useLiveMatch, usePredictionsEnabled } from '@/features/matches';
import { useIsShortStage } from '@/features/player/stage-look';
import { useApp } from '@/state';
import { space, useSafeInsets } from '@/ui';
import { useMatchAlerts } from './useMatchAlerts';

const BESIDE_MINIMIZE = { top: 20, left: 72 };
const CARD_WIDTH = 300;

/** In landscape, the right edge of the open match card. */
export const SCORE_CARD_END = BESIDE_MINIMIZE.left + CARD_WIDTH;

type PlayerScoreStripProps = {
  programme: Program | null;
  now: number;
  visible: boolean;
  top: number;
  reducedMotion: boolean;
};

/** The score of the match that the programme shows. Mount one for each channel: it keeps its last result. */
export function PlayerScoreStrip({ programme, now, visible, top, reducedMotion }: PlayerScoreStripProps) {
  const { sports } = useApp().services;
  const showPredictions = usePredictionsEnabled();
  const safe = useSafeInsets();
  const isShort = useIsShortStage();
  const [isOpen, setOpen] = useState(false);
  const match = useLiveMatch(
    async () => programme && sports.liveForProgramme(programme),
    programme ? `${programme.title}|${programme.start}` : 'none',
  );
  useMatchAlerts(match);

  if (!match || match.status === 'postponed') return null;
  // In landscape, the titles reach up to its usual place, so it joins the top bar.
  const place = isShort
    ? { top: safe.top + BESIDE_MINIMIZE.top, left: safe.left + BESIDE_MINIMIZE.left }
    : { top, left: safe.left + space.s4 };

  return (
    <View style={[styles.column, place, !visible && !isOpen && styles.dimmed]}>
      <ScorePill
        match={match}
        now={now}
        open={isOpen}
        reducedMotion={reducedMotion}
        onPress={() => setOpen(!isOpen)}
      />
      {isOpen && (
        <MatchCard
          match={match}
          now={now}
          size="compact"
          showPredictions={showPredictions}
          style={styles.card}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    alignItems: 'flex-start',
    gap: space.s2,
    maxWidth: '92%',
    pointerEvents: 'box-none',
  },
  dimmed: { opacity: 0.72 },
  card: { width: CARD_WIDTH },
});
