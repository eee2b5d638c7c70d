/*
 * Fills a home-like page with sample media: a hero, category chips, one rail of channels and three
 * of posters. The four rails share the RAIL array and differ only in title, card and item width.
 * Layout values come from useScreenLayout, and the chosen category lives in the board's state,
 * where it decides which chip is selected but filters nothing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Button,
  CATEGORY_CHIPS,
  Chip,
  ChipRow,
  fluid,
  fonts,
  IconButton,
  KenBurnsImage,
  LiveDot,
  PagedRail,
  PageHead,
  railCardWidth,
  rhythm,
  Screen,
  Scrim,
  SectionHeader,
  SeeMore,
  semantic,
  shape,
  stage,
  T,
  Text,
  useAmbient,
  useHeroPalette,
  useMotion,
  useScreenLayout,
  useToast,
} from '@/ui';
import { ChannelCard, PosterCard } from './cards';
import { Wrap } from './Specimen';
import { picture, samples } from './samples';

/**
 * Built once at module level, so the sample objects keep their identity and the memoised cards can
 * skip rendering when a chip is pressed.
 */
const RAIL = samples(200);

export function MediaBoard() {
  const { pad, width, compact } = useScreenLayout();
  const toast = useToast();
  // Compared with the chip ids, so a chip starts out selected only if CATEGORY_CHIPS holds this
  // id.
  const [category, setCategory] = useState('trending');
  // Used for both the rail's itemWidth and the card's own width; the two must agree, or the
  // posters would not fit their slots.
  const posterWidth = fluid.posterWidth(width);

  return (
    <Screen testID="page">
      <PageHead
        title="Bonsoir"
        sub="Trois films commencent à 21:10"
        actions={<IconButton kind="round" icon="bell" label="Notifications" />}
      />
      <Hero title="Marée haute" />
      <ChipRow pad={pad}>
        {CATEGORY_CHIPS.map(({ id, label, icon, tint, wash }) => (
          <Chip
            key={id}
            label={label}
            icon={icon}
            tint={tint}
            wash={wash}
            selected={id === category}
            onPress={() => setCategory(id)}
          />
        ))}
      </ChipRow>
      <View style={styles.section}>
        <SectionHeader
          title="En ce moment"
          why="Sur vos chaînes favorites"
          more={<SeeMore label="Tout voir ›" onPress={() => toast('Tout est là')} />}
        />
        <PagedRail
          label="En ce moment"
          data={RAIL}
          keyExtractor={({ id }) => id}
          itemWidth={railCardWidth('channel', width, compact)}
          gap={rhythm.railGap}
          snap
          renderItem={({ item }) => <ChannelCard sample={item} />}
        />
      </View>
      {['Pour ce soir', 'Ajoutés récemment', 'À revoir'].map((title) => (
        <View key={title} style={styles.section}>
          <SectionHeader title={title} />
          <PagedRail
            label={title}
            data={RAIL}
            keyExtractor={({ id }) => id}
            itemWidth={posterWidth}
            gap={rhythm.railGap}
            initialNumToRender={6}
            windowSize={5}
            renderItem={({ item }) => <PosterCard sample={item} width={posterWidth} />}
          />
        </View>
      ))}
    </Screen>
  );
}

/**
 * Derives its colours from the title through useHeroPalette, then passes the ambient part on to
 * useAmbient and paints the surface part behind the picture. The picture is cached by title and
 * size, so rendering again yields the same address instead of a new painting.
 */
function Hero({ title }: { title: string }) {
  const { pad, width } = useScreenLayout();
  const { reduced } = useMotion();
  const palette = useHeroPalette(null, title);
  useAmbient(palette.ambient);
  return (
    <View testID="hero" style={[styles.hero, { marginHorizontal: pad, backgroundColor: palette.surface }]}>
      <KenBurnsImage uri={picture(title, 1400, 900)} seed="" />
      <Scrim reach={80} />
      <Text style={[styles.heroTitle, { fontSize: fluid.heroTitle(width) }]}>{title}</Text>
      <View style={styles.facts}>
        <LiveDot color={semantic.live} reducedMotion={reduced} />
        <T variant="meta" color={stage.fg}>
          En direct · Drame · 1 h 52
        </T>
      </View>
      <Wrap>
        <Button label="Regarder" icon="play" />
        <Button label="Ma liste" icon="plus" variant="ghost" onStage />
      </Wrap>
    </View>
  );
}

/**
 * The hero has a fixed height and pushes its text to the bottom with flex-end; overflow hidden
 * keeps the moving picture inside the rounded corners.
 */
const styles = StyleSheet.create({
  section: { marginTop: 24 },
  hero: {
    justifyContent: 'flex-end',
    height: 320,
    marginBottom: 18,
    padding: 20,
    overflow: 'hidden',
    borderRadius: shape.panel,
  },
  heroTitle: { fontFamily: fonts.display, fontWeight: '600', letterSpacing: -0.6, color: stage.fg },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 2, marginBottom: 14 },
});
