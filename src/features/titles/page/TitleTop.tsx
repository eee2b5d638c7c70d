/*
 * Lays out the top of a title's page: backdrop, back button, poster, heading, facts, buttons, plot
 * and credits. The caller supplies the parts that differ between kinds of titles as ready nodes,
 * and this code decides only where they go. A compact screen stacks and centres them, a wider one
 * sets the poster beside the text. Adult titles keep their plot, which is passed on with a flag,
 * but lose their credits.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { clamp } from '@/core/base';
import { ADULT_GENRE } from '@/core/catalogue';
import type { Work } from '@/core/store';
import { FrenchLine } from '@/features/languages';
import { BackButton } from '@/features/page';
import { PosterFace } from '@/features/posters';
import { CreditsSection } from '@/features/titles/credits/CreditsSection';
import { hasPeople, type People } from '@/features/titles/credits/people';
import type { Tab } from '@/state';
import { colors, elevation, PageHead, shape, T, useIsLow, useScreenLayout } from '@/ui';
import { RatingBadge } from './badges';
import { DetailBackdrop } from './DetailBackdrop';

/**
 * `facts`, `play` and `actions` are nodes, so this layout needs no knowledge of films, series or
 * their state. A falsy `play` removes its wrapper too, which leaves no gap in the button row.
 */
type TitleTopProps = {
  work: Work;
  parent: Tab;
  fullTitle?: boolean;
  people: People;
  /** What follows the rating. */
  facts: ReactNode;
  /** The main button, which has a line to itself on a narrow page. */
  play: ReactNode;
  actions: ReactNode;
};

/** The upper part of a film's or a series' page, from its backdrop to its credits. */
export function TitleTop({ work, parent, fullTitle, people, facts, play, actions }: TitleTopProps) {
  const { compact, pad, width } = useScreenLayout();
  // Separate from `compact`: a screen can be wide enough for two columns and still too low for a
  // plot above the buttons.
  const isLow = useIsLow();
  // On a phone, a plot above the buttons would push them out of the first screen.
  const isPlotLast = compact || isLow;
  const { title, posterUrl, credits } = work;
  // Decides two things below: it is handed to the plot's line, and it hides both the credits
  // section and the plain credits text.
  const adult = isAdult(work);
  // Half the width on a compact screen, about a sixth on others, within limits. For instance, a
  // compact width of 390 gives 195, while a wide one of 1400 would give 238 and is held at 220.
  const posterWidth = compact ? clamp(width * 0.5, 150, 240) : clamp(width * 0.17, 130, 220);
  // Built once and placed at one of two points below, before or after the buttons, according to
  // `isPlotLast`. The two conditions are opposites, so it appears exactly once.
  const plot = <FrenchLine text={work.plot} kind="plot" surface="browse" adult={adult} style={styles.plot} />;

  // The order matters: the backdrop's negative bottom margin pulls the block up over it, and the
  // back button is positioned over both. The raw `credits` text stands in only when no people are
  // known.
  return (
    <View>
      <DetailBackdrop uri={work.backdropUrl} title={title} />
      <BackButton parent={parent} style={[styles.back, { left: pad }]} />
      <View style={[styles.block, !compact && styles.sideBySide, { paddingHorizontal: pad }]}>
        <View style={compact && styles.centredPoster}>
          <View style={styles.posterShadow} />
          <PosterFace
            centred
            title={title}
            posterUrl={posterUrl}
            backdropUrl={null}
            badge={null}
            width={posterWidth}
          />
        </View>
        <View style={[styles.body, !compact && styles.besidePoster]}>
          <View>
            <PageHead flush title={title} fullTitle={fullTitle} centred={compact} />
            <View style={[styles.row, styles.facts, styles.underTitle, compact && styles.centred]}>
              <RatingBadge rating={work.rating} />
              {/* Beside the rating, a narrow page would hold only some of them. */}
              {compact ? (
                <View style={[styles.row, styles.facts, styles.centred, styles.ownLine]}>{facts}</View>
              ) : (
                facts
              )}
            </View>
          </View>
          {!isPlotLast && plot}
          <View style={[styles.row, compact && styles.centred]}>
            {play && <View style={compact ? styles.ownLine : styles.row}>{play}</View>}
            {actions}
          </View>
          {isPlotLast && plot}
          {!adult && <CreditsSection {...people} />}
          {!adult && !hasPeople(people) && credits ? (
            <T variant="meta" muted>
              {credits}
            </T>
          ) : null}
        </View>
      </View>
    </View>
  );
}

/**
 * Exact match on one genre name in the list. The series page uses the same test for its episodes,
 * so both parts of a page agree.
 */
export function isAdult({ genres }: Work): boolean {
  return genres.includes(ADULT_GENRE);
}

const styles = StyleSheet.create({
  back: { position: 'absolute', top: 0, zIndex: 1, backgroundColor: colors.scrim },
  block: { gap: 20 },
  sideBySide: { flexDirection: 'row', alignItems: 'flex-start', gap: 28 },
  // Most posters are a little narrower than their frame: a wider shadow would leave light strips beside them.
  posterShadow: {
    position: 'absolute',
    top: 0,
    right: '3%',
    bottom: 0,
    left: '3%',
    borderRadius: shape.thumb,
    boxShadow: elevation.float,
  },
  centredPoster: { alignSelf: 'center' },
  body: { gap: 18 },
  besidePoster: { flex: 1, maxWidth: 760 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  facts: { columnGap: 10, rowGap: 8 },
  underTitle: { marginTop: -6 },
  centred: { justifyContent: 'center' },
  ownLine: { width: '100%', gap: 8 },
  plot: { fontSize: 15, lineHeight: 22, color: colors.fg, opacity: 0.86 },
});
