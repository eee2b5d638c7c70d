/*
 * Draws a match as two crests with the score, or the starting time, between them. The widths
 * depend on each other in one direction: the figure's length sets its font size, that sets its
 * width, and what is left is shared by the two sides. The names are then fitted to a side's width.
 * For this reason the figure and both names ignore the system's font scaling, which would upset
 * the sums.
 */
import { StyleSheet, View } from 'react-native';
import type { MatchSide } from '@/core/base';
import { matchScoreLine, salonKicker } from '@/core/notices';
import { Crest } from '@/features/matches';
import { matchStatusText } from '@/features/salon/salon-lines';
import {
  fitWords,
  heroPalette,
  hhmm,
  LiveDot,
  radius,
  semantic,
  space,
  Text,
  tabular,
  useReducedMotion,
  useScreenLayout,
} from '@/ui';
import { Backdrop, type SceneProps, SceneRoom } from './scene-parts';
import { Kicker, Sub, textLooks } from './scene-text';

const PLAIN_CREST = '#3A4A5C';
/**
 * Least distance between the heading, the sides and the status: padding of 64 gives 32, while
 * padding of 20 would give 10 and is raised to this.
 */
const MIN_GAP = 20;
/** The figure's share of the window at most, so that a basketball score leaves room for the names. */
const FIGURE_SHARE = 0.36;
/** In font sizes. */
const FIGURE_LETTER_WIDTH = 0.47;
/**
 * Used twice, in the calculation of the side's width and as `maxWidth` in the styles. The two must
 * agree, or names would be fitted to a width that the layout doesn't give them.
 */
const MAX_SIDE_WIDTH = 260;

export function MatchScene({ scene, now, sizes }: SceneProps<'match'>) {
  const { match } = scene;
  const { home, away, status } = match;
  const palette = heroPalette(home.name + away.name);
  const { width } = useScreenLayout();
  const isReduced = useReducedMotion();

  const statusText = matchStatusText(match);
  // Before the start the figure is the time. Afterwards a missing score counts as 0, so the figure
  // is never blank.
  const figure = status === 'upcoming' ? hhmm(match.startsAt) : `${home.score ?? 0} – ${away.score ?? 0}`;
  // In a window 400 wide the figure may take 144. "98 – 102" has 8 characters, so its size is 144
  // / (8 × 0.47), rounded down to 38. "2 – 1" would allow 61 and is held to the score size of 60.
  const fontSize = Math.min(
    sizes.score,
    Math.floor((width * FIGURE_SHARE) / (figure.length * FIGURE_LETTER_WIDTH)),
  );
  const gap = sizes.wide ? sizes.pad : space.s2;
  const figureWidth = figure.length * FIGURE_LETTER_WIDTH * fontSize;
  // Half of what the margins and the figure leave, minus one gap. At 1280 × 720, "2 – 1" is about
  // 381 wide, so a side could have 321 and is held to 260.
  const sideWidth = Math.min(MAX_SIDE_WIDTH, (width - 2 * sizes.pad - figureWidth) / 2 - gap);
  const names = `${home.shortName} ${away.shortName}`;
  // Both names are fitted together and get one size, so the longer one doesn't end up smaller than
  // its opponent.
  const nameSize = fitWords(names, { size: sizes.sub, room: sideWidth });
  const figureType = { fontSize, lineHeight: Math.round(fontSize * 1.1) };

  // The group's label gives the whole match in one line for screen readers.
  return (
    <View role="group" aria-label={matchScoreLine(match)} style={StyleSheet.absoluteFill}>
      <Backdrop palette={palette} />
      <SceneRoom pad={sizes.pad}>
        <View style={[styles.column, { gap: Math.max(MIN_GAP, sizes.pad / 2) }]}>
          <View style={styles.heading}>
            <Kicker text={salonKicker(scene, now, hhmm)} size={sizes.kicker} isCentred />
            <Sub text={match.leagueLabel} size={sizes.sub} lines={1} isCentred />
          </View>
          <View style={[styles.sides, { gap }]}>
            <Side side={home} size={sizes.crest} label={nameSize} />
            <View style={[styles.figure, { minHeight: sizes.crest }]}>
              <Text
                allowFontScaling={false}
                style={[textLooks.display, textLooks.shadow, tabular, figureType]}
              >
                {figure}
              </Text>
            </View>
            <Side side={away} size={sizes.crest} label={nameSize} />
          </View>
          {statusText !== null && (
            <View style={styles.pill}>
              {status === 'live' && <LiveDot color={semantic.live} reducedMotion={isReduced} />}
              <Text style={[textLooks.strong, tabular, { fontSize: sizes.sub }]}>{statusText}</Text>
            </View>
          )}
        </View>
      </SceneRoom>
    </View>
  );
}

/**
 * `label` is the font size already fitted by `MatchScene`, not a text. A side without a colour of
 * its own gets the plain crest colour.
 */
function Side({ side, size, label }: { side: MatchSide; size: number; label: number }) {
  return (
    <View style={styles.side}>
      <Crest side={side} color={side.color ?? PLAIN_CREST} size={size} />
      <Text
        // As large as its room allows: any larger, a long word would break.
        allowFontScaling={false}
        numberOfLines={2}
        style={[textLooks.strong, textLooks.shadow, styles.name, { fontSize: label }]}
      >
        {side.shortName}
      </Text>
    </View>
  );
}

/**
 * The sides are aligned at the top, since a name may take one line or two. The figure gets the
 * crest's height as its minimum and centres itself in it, so it stays level with the crests and
 * not with crest and name together.
 */
const styles = StyleSheet.create({
  column: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  heading: { alignSelf: 'stretch', gap: space.s1 },
  sides: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'center',
  },
  side: { flex: 1, maxWidth: MAX_SIDE_WIDTH, alignItems: 'center', gap: space.s2 },
  name: { alignSelf: 'stretch', textAlign: 'center' },
  figure: { justifyContent: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: space.s2,
    paddingHorizontal: 18,
    borderRadius: radius.pill,
    backgroundColor: '#00000057',
  },
});
