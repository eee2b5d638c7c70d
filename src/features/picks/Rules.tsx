/*
 * Renders the scoring scale for one family of sports as an accessible list. The rows come from a
 * table indexed by family, and their points are formatted from the constants of the picks core, so
 * the text follows when those values change. The joker row is the exception, with its factor
 * written out. The titles of the families are exported beside it.
 */
import { StyleSheet, View } from 'react-native';
import { counted } from '@/core/base';
import { MARGIN_POINTS, PICK_POINTS, SETS_POINTS } from '@/core/picks';
import { colors, space, T, tabular } from '@/ui';
import { panel } from './Group';

/**
 * Both tables below are Records over this type, so a new family doesn't compile until it has a
 * title and rows.
 */
export type RuleFamily = 'score' | 'margin' | 'sets' | 'joker';

/**
 * points is finished text rather than a number, because the joker row shows a factor and not an
 * amount.
 */
type RuleRow = { label: string; hint: string; points: string };

export const FAMILY_TITLES: Record<RuleFamily, string> = {
  score: 'Football et rugby',
  margin: 'Basket, hockey, NFL, baseball',
  sets: 'Tennis',
  joker: 'Tous les sports',
};

/**
 * For points that stand on their own; bonus adds the plus sign for those that come on top of them.
 */
const worth = (points: number) => counted(points, 'pt');
const bonus = (points: number) => `+${worth(points)}`;

/**
 * A label is also the React key of its row, so labels must differ within a family. The same label
 * in two families is fine, as only one family is drawn at a time.
 */
const RULE_ROWS: Record<RuleFamily, RuleRow[]> = {
  score: [
    { label: 'Score exact', hint: 'Tu as trouvé le score', points: worth(PICK_POINTS.exact) },
    { label: 'Bon résultat', hint: 'Victoire, nul ou défaite', points: worth(PICK_POINTS.result) },
    {
      label: 'Bon écart',
      hint: 'Le bon nombre de buts d’écart, en plus',
      points: bonus(PICK_POINTS.difference),
    },
  ],
  margin: [
    { label: 'Vainqueur', hint: 'Le bon camp', points: worth(MARGIN_POINTS.winner) },
    {
      label: 'Tranche d’écart',
      hint: 'L’écart dans la bonne tranche (1-5, 6-10…), en plus',
      points: bonus(MARGIN_POINTS.margin),
    },
    {
      label: 'Total',
      hint: 'Le total des points dans la bonne tranche, en plus',
      points: bonus(MARGIN_POINTS.total),
    },
  ],
  sets: [
    { label: 'Vainqueur', hint: 'Le bon joueur', points: worth(SETS_POINTS.winner) },
    { label: 'Score en sets', hint: 'Le bon nombre de sets, en plus', points: bonus(SETS_POINTS.sets) },
  ],
  joker: [
    { label: 'Joker ×2', hint: 'Un par journée : les points de ce match comptent double', points: '×2' },
  ],
};

/** Only describes the scoring: the cloud service does it. */
export function Rules({ family = 'score' }: { family?: RuleFamily }) {
  // Each row is one element for a screen reader, which hears the label, the points and then the
  // hint, in an order that differs from the one on screen.
  return (
    <View role="list" aria-label="Barème" style={styles.list}>
      {RULE_ROWS[family].map(({ label, hint, points }) => (
        <View
          key={label}
          accessible
          role="listitem"
          aria-label={`${label}, ${points}. ${hint}`}
          style={styles.row}
        >
          <View style={styles.texts}>
            <T variant="ui">{label}</T>
            <T variant="smallMeta" muted>
              {hint}
            </T>
          </View>
          <T variant="sectionTitle" color={colors.accent} style={tabular}>
            {points}
          </T>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { ...panel, alignSelf: 'stretch', gap: space.s3, padding: space.s4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s3 },
  texts: { flex: 1, gap: 1 },
});
