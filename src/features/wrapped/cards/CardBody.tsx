/*
 * Turns the year's story into the text and figures of each card. `CardBody` looks up the component
 * for the kind of card and passes it the story, the column width and the optional tagline. Most
 * cards return a fragment of two blocks with no wrapper, because the page's own container arranges
 * them as a stack or a row. Cards whose main data is missing render nothing.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { counted } from '@/core/base';
import { watchedLabel, type YearStory } from '@/core/rewards';
import { genreShare, monthName, peakPhrase, type YearCardKind } from '@/features/wrapped/story-rules';
import { radius, space, stage, Text } from '@/ui';
import { Big, Eyebrow, Figure, Kicker, Lead, Note, SOFT_WHITE } from './card-text';
import { Heatmap } from './Heatmap';
import { Ranking } from './Ranking';

/** `flourish` is the tagline of the top film. */
type CardProps = { story: YearStory; width: number; flourish: string | undefined };

/**
 * Typed by kind, so each kind of card must have a component here. The functions are declared
 * further down, which works because function declarations are hoisted.
 */
const CARDS: Record<YearCardKind, (props: CardProps) => ReactNode> = {
  intro: Intro,
  channels: Channels,
  titles: Titles,
  genre: Genre,
  evening: Evening,
  matches: Matches,
  personality: Personality,
};

/** One block or two, which the page stacks, or sets side by side on a phone in landscape. */
export function CardBody({ card, ...props }: CardProps & { card: YearCardKind }) {
  // The capital letter is needed: JSX would take a lowercase name for a built-in element.
  const Card = CARDS[card];
  return <Card {...props} />;
}

/**
 * The hours are shown even with no plays, and only the sentence after them changes. The note on
 * the busiest month is left out when there is none.
 */
function Intro({ story: { year, totalMs, plays, busiestMonth }, width }: CardProps) {
  return (
    <>
      <Block width={width}>
        <Eyebrow>Votre année Ivro</Eyebrow>
        <Big width={width} size={0.34}>{`${year}`}</Big>
      </Block>
      <Block width={width}>
        <Lead>Vous avez passé</Lead>
        <Figure>{watchedLabel(totalMs)}</Figure>
        <Lead>
          {plays > 0
            ? `devant Ivro, en ${counted(plays, 'lecture')}.`
            : 'devant Ivro. L’aventure ne fait que commencer.'}
        </Lead>
        {busiestMonth && <Note>{`Votre plus grand mois : ${monthName(busiestMonth.month)}.`}</Note>}
      </Block>
    </>
  );
}

/**
 * The first channel is named as the favourite, so the list has to come in ranked order. It also
 * stays in the ranking below, as the first entry.
 */
function Channels({ story: { topChannels }, width }: CardProps) {
  const [best] = topChannels;
  if (!best) return null;
  return (
    <>
      <Block width={width}>
        <Eyebrow>Vos chaînes</Eyebrow>
        <Big width={width} size={0.13}>
          {best.label}
        </Big>
        <Lead>{`Votre chaîne de l’année, ${watchedLabel(best.watchedMs)} en direct.`}</Lead>
      </Block>
      <Block width={width}>
        <Ranking entries={topChannels} />
      </Block>
    </>
  );
}

/**
 * The heading takes a full line of its own, so that in the wrapping row of the landscape layout
 * film and series land side by side beneath it. Either may be missing, and the other then stands
 * alone. The quotation is left out when the tagline is undefined or empty.
 */
function Titles({ story, width, flourish }: CardProps) {
  const [film] = story.topMovies;
  const [series] = story.topSeries;
  return (
    <>
      <View style={styles.wholeLine}>
        <Eyebrow>Films et séries</Eyebrow>
      </View>
      {film && (
        <Block width={width}>
          <Kicker>Votre film</Kicker>
          <Big width={width} size={0.11}>
            {film.label}
          </Big>
          {flourish ? <Lead isQuote>{`« ${flourish} »`}</Lead> : null}
        </Block>
      )}
      {series && (
        <Block width={width}>
          <Kicker>Votre série</Kicker>
          <Big width={width} size={0.11}>
            {series.label}
          </Big>
          <Lead>{`${watchedLabel(series.watchedMs)}, ${counted(series.plays, 'épisode lancé', 'épisodes lancés')}.`}</Lead>
        </Block>
      )}
    </>
  );
}

/**
 * Without a favourite genre there is nothing to name or to take a share of, so the card stays
 * empty.
 */
function Genre({ story, width }: CardProps) {
  if (!story.favouriteGenre) return null;
  return (
    <>
      <Block width={width}>
        <Eyebrow>Votre genre</Eyebrow>
        <Big width={width} size={0.17}>
          {story.favouriteGenre.label}
        </Big>
      </Block>
      <Block width={width}>
        <Figure>{`${genreShare(story)} %`}</Figure>
        <Lead>de votre année y est passée. On ne change pas une équipe qui gagne.</Lead>
      </Block>
    </>
  );
}

/**
 * `peak` decides whether the card shows at all; the grid is drawn from the separate `heatmap`,
 * whose empty hours need no check here.
 */
function Evening({ story: { peak, heatmap }, width }: CardProps) {
  if (!peak) return null;
  return (
    <>
      <Block width={width}>
        <Eyebrow>Votre soirée type</Eyebrow>
        <Big width={width} size={0.1}>{`Rendez-vous ${peakPhrase(peak)}`}</Big>
        <Lead>Chaque case est une heure de la semaine : plus elle brille, plus vous étiez là.</Lead>
      </Block>
      <Block width={width}>
        <Heatmap heatmap={heatmap} />
      </Block>
    </>
  );
}

/**
 * The only card with a single block. The plural starts at 2, as French has it: 0 and 1 both read
 * "match vécu".
 */
function Matches({ story: { matches }, width }: CardProps) {
  return (
    <Block width={width}>
      <Eyebrow>Les matchs</Eyebrow>
      <Big width={width} size={0.34}>{`${matches}`}</Big>
      <Lead>{`${matches > 1 ? 'matchs vécus' : 'match vécu'} en direct. Les tribunes, c’était votre salon.`}</Lead>
    </Block>
  );
}

function Personality({ story, width }: CardProps) {
  const { personality, totalMs, topChannels, topMovies, topSeries, year } = story;
  // Up to three chips, in the order written here. The title is that of the top film, or of the top
  // series if there is no film. The filter drops absent and empty texts, so a year without live
  // channels shows two chips at most. The property names serve as React keys and keep them
  // distinct even when two texts are equal.
  const facts = Object.entries({
    time: watchedLabel(totalMs),
    channel: topChannels[0]?.label,
    title: topMovies[0]?.label ?? topSeries[0]?.label,
  }).filter(([, text]) => text);

  return (
    <>
      <Block width={width}>
        <Eyebrow>Votre personnalité de spectateur</Eyebrow>
        <Big width={width} size={0.14}>
          {personality.title}
        </Big>
        <Lead>{personality.line}</Lead>
      </Block>
      <Block width={width}>
        <View style={styles.chips}>
          {facts.map(([key, text]) => (
            <View key={key} style={styles.chip}>
              <Text numberOfLines={1} style={styles.fact}>
                {text}
              </Text>
            </View>
          ))}
        </View>
        <Text style={styles.brand}>{`Ivro · ${year}`}</Text>
      </Block>
    </>
  );
}

/**
 * `width` is the column worked out by the page: the full room when stacked, about half of it side
 * by side. The fixed width is what lets two blocks share a line.
 */
function Block({ width, children }: { width: number; children: ReactNode }) {
  return <View style={[styles.block, { width }]}>{children}</View>;
}

/**
 * A chip is at most as wide as its column, and its text has one line, so a long title is cut short
 * instead of running over the edge.
 */
const styles = StyleSheet.create({
  block: { alignItems: 'center', gap: space.s2 },
  wholeLine: { width: '100%' },
  chips: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: space.s2,
  },
  chip: {
    maxWidth: '100%',
    paddingVertical: 9,
    paddingHorizontal: space.s4,
    borderRadius: radius.pill,
    backgroundColor: '#FFFFFF24',
  },
  fact: { fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: stage.white },
  brand: { marginTop: 20, fontSize: 14, fontWeight: '700', letterSpacing: 1.2, color: SOFT_WHITE },
});
