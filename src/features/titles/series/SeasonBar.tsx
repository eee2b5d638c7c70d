/*
 * Shows which season is listed and offers to mark all of it as seen or not seen. It keeps no
 * state: the choice and the marking go back to the owner, which passes in the season to show. With
 * a single season the selector gives way to a plain label.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { type Season, seasonSeen } from '@/core/vod';
import { Button, Segmented, T, TEXT_BUTTON_INSET, useScreenLayout } from '@/ui';

type SeasonBarProps = {
  seasons: readonly Season[];
  shown: Season;
  /**
   * Receives the season's number. The segments carry it as a string id, which is converted back
   * here.
   */
  onChoose: (season: number) => void;
  onMark: (isSeen: boolean) => void;
};

/** Chooses the season, and marks the whole of it. */
export function SeasonBar({ seasons, shown, onChoose, onMark }: SeasonBarProps) {
  const { compact, pad } = useScreenLayout();
  // Drives the icon, the label and the value sent, which is the opposite of the present state.
  const isSeen = seasonSeen(shown);
  const hasChoice = seasons.length > 1;
  // Only the selector needs a line of its own; a plain label leaves room for the button even on a
  // compact screen.
  const isStacked = compact && hasChoice;
  // Takes off the text button's own inset, so that its label, not its box, lines up with the
  // page's edge.
  const margin = pad - TEXT_BUTTON_INSET;

  return (
    <View style={[styles.bar, isStacked ? styles.stacked : styles.inline]}>
      {hasChoice ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={{ paddingHorizontal: pad }}
        >
          <Segmented
            label="Saison"
            segments={seasons.map(({ number }) => ({ id: String(number), label: `Saison ${number}` }))}
            value={String(shown.number)}
            onChange={(id) => onChoose(Number(id))}
          />
        </ScrollView>
      ) : (
        <T variant="ui" style={{ marginLeft: pad }}>{`Saison ${shown.number}`}</T>
      )}
      <Button
        small
        variant="text"
        icon={isSeen ? 'x' : 'check'}
        label={isSeen ? 'Marquer la saison comme non vue' : 'Marquer la saison comme vue'}
        hitSlop={7}
        onPress={() => onMark(!isSeen)}
        style={isStacked ? [styles.leading, { marginLeft: margin }] : { marginRight: margin }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: 8, marginBottom: 10 },
  stacked: { alignItems: 'stretch' },
  inline: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  leading: { alignSelf: 'flex-start' },
});
