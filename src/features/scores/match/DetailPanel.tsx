/*
 * Shows the details of a match under tabs: its timeline, statistics or line-ups. The tabs on offer
 * follow from the detail, while the reader's choice is kept apart as state, so a newer detail can
 * arrive without resetting it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LiveMatch } from '@/core/base';
import { isHighlight, type MatchDetail } from '@/core/sports';
import { lift, matchLook } from '@/features/matches';
import { Button, colors, Panel, Segmented, space, useScreenLayout } from '@/ui';
import { MatchLineups } from './MatchLineups';
import { MatchStats } from './MatchStats';
import { MatchTimeline } from './MatchTimeline';
import { type DetailTab, tabsFor } from './page-rules';

/**
 * Separate from `wide`, which the parent decides: at a width of 700 the line-ups stand side by
 * side while the tabs still have the narrow layout.
 */
const SIDE_BY_SIDE_FROM = 600;

export function DetailPanel({
  match,
  detail,
  wide,
}: {
  match: LiveMatch;
  detail: MatchDetail;
  wide: boolean;
}) {
  const { width } = useScreenLayout();
  const [chosen, setChosen] = useState<DetailTab>();
  const [showsAll, setShowsAll] = useState(false);

  const tabs = tabsFor(detail);
  // A choice counts only while its tab is on offer. If `stats` was chosen and the detail no longer
  // has that tab, the first one shows; the choice stays in state and applies again once the tab is
  // back.
  const tab = (tabs.find(({ id }) => id === chosen) ?? tabs[0])?.id ?? 'moments';
  const labels = { home: match.home.shortName, away: match.away.shortName };
  const { home, away } = matchLook(match);

  // The button between highlights and all events appears only if some event isn't a highlight.
  // `every` is true for an empty list, so a match without events has no button either.
  return (
    <Panel>
      <View style={[styles.tabs, wide && styles.wideTabs]}>
        <Segmented label="Détail du match" segments={tabs} value={tab} onChange={setChosen} stretch={!wide} />
        {tab === 'moments' && !detail.events.every(isHighlight) && (
          <Button
            small
            variant="text"
            label={showsAll ? 'Temps forts' : 'Tout voir'}
            hitSlop={6}
            style={!wide && styles.toggle}
            onPress={() => setShowsAll(!showsAll)}
          />
        )}
      </View>
      {tab === 'moments' && <MatchTimeline detail={detail} all={showsAll} labels={labels} />}
      {tab === 'stats' && (
        <MatchStats
          detail={detail}
          barColors={{ home: lift(home.source, colors.surface), away: lift(away.source, colors.surface) }}
        />
      )}
      {tab === 'lineups' && detail.lineups && (
        <MatchLineups lineups={detail.lineups} labels={labels} sideBySide={width >= SIDE_BY_SIDE_FROM} />
      )}
    </Panel>
  );
}

const styles = StyleSheet.create({
  tabs: { gap: space.s2 },
  wideTabs: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  toggle: { alignSelf: 'flex-end', marginBottom: -6 },
});
