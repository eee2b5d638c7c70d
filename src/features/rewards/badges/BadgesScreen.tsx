/*
 * Shows the user's badges as a summary over a grid of cards. The facts and the ads line are loaded
 * separately, and the badges are worked out from the facts at each render, so the page does not
 * wait for the ads line. Opening the screen also asks for a reward check.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { evaluateBadges } from '@/core/rewards';
import { ReadingPage } from '@/features/page';
import { emitReward, useLogger, useScreenData } from '@/state';
import { useScreenLayout } from '@/ui';
import { BadgeCard } from './BadgeCard';
import { BadgeSummary } from './BadgeSummary';

const MAX_WIDTH = 880;
const THREE_COLUMNS_FROM = 720;
/**
 * The grid's negative side margin takes this padding back, so cards stand 12 apart yet line up
 * with the page's edges.
 */
const CELL_PADDING = 6;

export function BadgesScreen() {
  const { width } = useScreenLayout();
  const logger = useLogger();
  const facts = useScreenData(({ rewards }) => rewards.facts(), [], { keepWhenLocked: true });
  const ads = useScreenData(({ rewards }) => rewards.adsLine(), [], { keepWhenLocked: true });
  // When both reads fail, only the error of the facts is logged.
  const error = facts.error ?? ads.error;
  // Until the facts arrive the list is empty, and the summary is held back too, so no false count
  // of 0 appears.
  const badges = facts.data ? evaluateBadges(facts.data) : [];

  useEffect(() => emitReward({ type: 'check' }), []);
  useEffect(() => {
    if (error) logger.warn('badges_not_read', { error });
  }, [error, logger]);

  return (
    <ReadingPage
      title="Mes badges"
      sub="Des clins d’œil à votre façon de regarder. Tout est compté sur votre appareil."
      maxWidth={MAX_WIDTH}
    >
      {facts.data && <BadgeSummary badges={badges} adsLine={ads.data} streak={facts.data.currentStreak} />}
      <View style={styles.grid}>
        {badges.map((badge) => (
          <View key={badge.id} style={width >= THREE_COLUMNS_FROM ? styles.third : styles.half}>
            <BadgeCard badge={badge} />
          </View>
        ))}
      </View>
    </ReadingPage>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', marginTop: CELL_PADDING, marginHorizontal: -CELL_PADDING },
  half: { width: '50%', padding: CELL_PADDING },
  third: { width: '33.3333%', padding: CELL_PADDING },
});
