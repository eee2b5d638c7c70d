/*
 * Lays out home team, centre and away team in one row, from sizes that the caller gives. `FaceOff`
 * settles one name size for both teams, then draws each through the same helper. The centre is one
 * text when it is a string, and two scores around a dash otherwise. Long names and scores shrink,
 * but only down to a floor.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type BySide, clamp, type LiveMatch, type MatchSide, type Side } from '@/core/base';
import { INK } from '@/features/matches/colors/contrast';
import type { TeamColors } from '@/features/matches/colors/side-colors';
import { displayBold, space, Text, tabular } from '@/ui';
import { Crest } from './Crest';

type FaceOffSizes = { crest: number; score: number; name: number };

type FaceOffProps = {
  match: LiveMatch;
  colors: TeamColors;
  sizes: FaceOffSizes;
  /** The score, or the one text that replaces it. */
  centre: BySide<string | number> | string;
  /**
   * Called once for each side; what it returns goes under that team's name.
   */
  renderUnder?: (side: Side) => ReactNode;
};

/**
 * For a text in place of the score: with a score size of 58 it is drawn at 41.76.
 */
const TEXT_SHARE = 0.72;
const DASH_SHARE = 0.6;
/** Two scores of three digits would leave the teams no room. */
const FULL_SIZE_DIGITS = 3;
const MIN_SCORE_SHARE = 0.62;
/** A longer word would be broken in two beside the score. */
const FULL_SIZE_LETTERS = 10;
const MIN_NAME_SHARE = 0.72;

/** The two teams, with the score between them. */
export function FaceOff({ match, colors, sizes, centre, renderUnder }: FaceOffProps) {
  // The longer name decides for both, so that they match. At 14.5, longest words of ten and twelve
  // letters give shares of 1 and 0.83, and both names get about 12.1.
  const name = sizes.name * Math.min(nameShare(match.home), nameShare(match.away));
  const team = (side: Side) => (
    <Team side={match[side]} color={colors[side].source} sizes={{ crest: sizes.crest, name }}>
      {renderUnder?.(side)}
    </Team>
  );

  // The centre is as tall as a crest, which keeps the score level with the crests and not with the
  // names.
  return (
    <View style={styles.row}>
      {team('home')}
      <View style={[styles.centre, { height: sizes.crest }]}>
        {typeof centre === 'string' ? (
          <Figure size={sizes.score * TEXT_SHARE} text={centre} />
        ) : (
          <Score {...centre} size={sizes.score} />
        )}
      </View>
      {team('away')}
    </View>
  );
}

type TeamProps = { side: MatchSide; color: string; sizes: Omit<FaceOffSizes, 'score'>; children?: ReactNode };

export function Team({ side, color, sizes, children }: TeamProps) {
  return (
    <View style={styles.team}>
      <Crest side={side} color={color} size={sizes.crest} />
      <Text numberOfLines={2} style={[styles.name, { fontSize: sizes.name }]}>
        {side.shortName}
      </Text>
      {children}
    </View>
  );
}

function Score({ home, away, size }: BySide<string | number> & { size: number }) {
  // Both scores count together. 2–1 keeps the full size; 102–98 has five digits, and 3/5 = 0.6 is
  // raised to 0.62, so 58 becomes 35.96.
  const digits = `${home}${away}`.length;
  const fitted = size * Math.max(MIN_SCORE_SHARE, Math.min(1, FULL_SIZE_DIGITS / digits));
  return (
    <>
      <Figure size={fitted} text={home} />
      <Figure size={fitted * DASH_SHARE} text="–" />
      <Figure size={fitted} text={away} />
    </>
  );
}

export function Figure({ size, text }: { size: number; text: string | number }) {
  return (
    <Text allowFontScaling={false} style={[styles.figure, { fontSize: size, lineHeight: size * 1.1 }]}>
      {text}
    </Text>
  );
}

/**
 * Only the longest word counts, since a name can wrap at a space or a hyphen. Fourteen letters
 * would give 0.714, which the floor raises to 0.72.
 */
function nameShare({ shortName }: MatchSide): number {
  const letters = Math.max(...shortName.split(/[\s-]/).map((word) => word.length));
  return clamp(FULL_SIZE_LETTERS / letters, MIN_NAME_SHARE, 1);
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s1 },
  team: { flex: 1, minWidth: 0, alignItems: 'center', gap: 6 },
  name: { maxWidth: '100%', fontWeight: '700', textAlign: 'center', color: INK },
  centre: { minWidth: 96, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  figure: { ...tabular, ...displayBold, color: INK },
});
