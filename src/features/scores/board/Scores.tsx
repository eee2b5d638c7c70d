/*
 * Shows the scores page: a tile with a count for each group of statuses, then the matches of each
 * group in a grid. Skeletons stand in until `useBoard` has a list, and an empty list gives a
 * message. `Board` splits the list once per render and draws both tiles and grids from the result,
 * so a count agrees with its grid.
 */
import { StyleSheet, View } from 'react-native';
import type { LiveMatch } from '@/core/base';
import { HeadActions } from '@/features/inbox';
import { hasOddsToShow, MatchCard, pickHandler, RISK_NOTICE, useBoard } from '@/features/matches';
import { followHandler, useNow } from '@/state';
import {
  PageHead,
  plural,
  radius,
  Screen,
  SectionHeader,
  Skeleton,
  StateBlock,
  space,
  T,
  useScreenLayout,
} from '@/ui';
import { CardGrid } from './CardGrid';
import { StatTile } from './StatTile';

/**
 * The order here is that of the tiles and of the sections. A status has to be in one of these
 * lists for its matches to appear in either.
 */
const GROUPS = [
  {
    title: 'En ce moment',
    statuses: ['live', 'halftime'],
    tile: { label: 'En cours', icon: 'live', tone: 'rose' },
  },
  { title: 'À venir', statuses: ['upcoming'], tile: { label: 'À venir', icon: 'clock', tone: 'yellow' } },
  { title: 'Terminés', statuses: ['finished'], tile: { label: 'Terminés', icon: 'check', tone: 'green' } },
] as const;

const CREDIT = 'Scores fournis par ESPN, à titre indicatif, avec quelques secondes de retard possibles.';

export function Scores() {
  const board = useBoard();
  return (
    <Screen>
      <PageHead
        title="Scores en direct"
        sub={board ? plural(board.length, 'match', 'matchs') : ''}
        actions={<HeadActions />}
      />
      {board ? <Board board={board} /> : <Placeholders />}
    </Screen>
  );
}

function Board({ board }: { board: readonly LiveMatch[] }) {
  // Both hooks stay above the early return for an empty board, since React needs the same hooks in
  // the same order on every render.
  const { pad } = useScreenLayout();
  const now = useNow();
  if (board.length === 0) {
    return (
      <StateBlock
        icon="live"
        title="Pas de match à afficher"
        text="Aucun match en cours ni à venir dans les championnats suivis, ou le service de scores ne répond pas. Réessayez dans un instant."
      />
    );
  }

  // A match at half-time falls in the first group, as a live one does. Comparing with `some`
  // avoids `includes`, which on these literal tuples would not accept a wider status type.
  const groups = GROUPS.map((group) => ({
    ...group,
    matches: board.filter((match) => group.statuses.some((status) => status === match.status)),
  }));

  return (
    <View style={styles.board}>
      <View style={[styles.tiles, { paddingHorizontal: pad }]}>
        {groups.map(({ tile, matches }) => (
          <StatTile key={tile.label} {...tile} value={String(matches.length)} />
        ))}
      </View>
      {groups.map(({ title, matches }) => (
        <Group key={title} title={title} matches={matches} now={now} />
      ))}
      <T variant="smallMeta" muted style={[styles.credit, { paddingHorizontal: pad }]}>
        {hasOddsToShow(board) ? `${CREDIT} ${RISK_NOTICE}` : CREDIT}
      </T>
    </View>
  );
}

function Group({ title, matches, now }: { title: string; matches: readonly LiveMatch[]; now: number }) {
  // An empty group has no section, though its tile still shows 0.
  if (matches.length === 0) return null;
  // The cards leave out the risk notice because `Board` prints it once, under all the groups, when
  // there are odds to show.
  return (
    <View role="group" aria-label={title}>
      <SectionHeader title={title} />
      <CardGrid>
        {matches.map((match) => (
          <MatchCard
            key={match.id}
            fill
            match={match}
            now={now}
            showPredictions
            riskNotice={false}
            onPress={followHandler(match.id)}
            onPick={pickHandler(match, now)}
          />
        ))}
      </CardGrid>
    </View>
  );
}

function Placeholders() {
  return (
    <CardGrid>
      {[0, 1, 2].map((cell) => (
        <Skeleton key={cell} width="100%" height={236} rounded={radius.lg} />
      ))}
    </CardGrid>
  );
}

const styles = StyleSheet.create({
  board: { gap: 24 },
  tiles: { flexDirection: 'row', gap: space.s2 },
  credit: { lineHeight: 18 },
});
