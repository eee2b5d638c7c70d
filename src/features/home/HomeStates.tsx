/*
 * Holds what the home page shows in place of its content: a skeleton while it loads, an invitation
 * to add a source, and a notice when the feed has nothing to offer. The last two each lead to the
 * screen that helps the user go on.
 */
import { StyleSheet, View } from 'react-native';
import { HeroSkeleton } from '@/features/posters';
import { emptyEmoji, useSeasonMoment } from '@/features/seasons';
import { navigate } from '@/state';
import { Button, ChannelCardSkeleton, railCardWidth, rhythm, StateBlock, space, useScreenLayout } from '@/ui';

export function Loading() {
  const { width, compact, pad } = useScreenLayout();
  // The skeleton cards take their width from the channel rail's own rule, so they match the cards
  // of that rail.
  const cardWidth = railCardWidth('channel', width, compact);
  return (
    <View role="progressbar" aria-label="Chargement" style={{ gap: space.s4 }}>
      <HeroSkeleton />
      <View style={[styles.row, { paddingHorizontal: pad }]}>
        <ChannelCardSkeleton width={cardWidth} />
        <ChannelCardSkeleton width={cardWidth} />
        <ChannelCardSkeleton width={cardWidth} />
      </View>
    </View>
  );
}

export function NoSource() {
  // Outside a season moment the theme is null, and emptyEmoji is still asked.
  const theme = useSeasonMoment()?.theme ?? null;
  return (
    <StateBlock
      icon="src"
      title="Ajoutez une source pour commencer"
      text="Une playlist ou un compte fournisseur. Ivro range le reste."
      emoji={emptyEmoji('noSource', theme)}
      actions={<Button icon="plus" label="Ajouter une source" onPress={() => navigate('/sources?add=1')} />}
    />
  );
}

export function NothingToOffer() {
  return (
    <StateBlock
      icon="live"
      title="Rien à proposer pour l’instant"
      text="Les chaînes apparaissent ici dès que vous en regardez ou que le guide TV est disponible."
      actions={<Button variant="line" label="Tout le direct" onPress={() => navigate('/live')} />}
    />
  );
}

/**
 * On a narrow screen the three cards are wider than the row, which cuts them off at its edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: rhythm.railGap, overflow: 'hidden' },
});
