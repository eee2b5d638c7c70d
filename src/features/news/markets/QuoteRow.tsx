/*
 * Draws one watched market as a list item, in one of two forms: a quote with its price, change and
 * curve, or a market without a quote and the reason for it. Both forms are stateless and share a
 * frame and the `Editable` props. While `editing` is true, a quote trades its curve and figures
 * for buttons, whose presses go straight to the parent's callbacks.
 */
import { StyleSheet, View } from 'react-native';
import {
  formatChangePct,
  formatPrice,
  type MarketQuote,
  type UnavailableQuote,
  unavailableText,
} from '@/core/cloud';
import { cardStyles } from '@/features/news/list/Card';
import {
  colors,
  IconButton,
  type IconButtonProps,
  line,
  radius,
  semantic,
  space,
  T,
  Text,
  tabular,
} from '@/ui';
import { changeColor, marketStatus } from './quote-look';
import { Sparkline } from './Sparkline';

/**
 * The minimum height of both kinds of row, and the height of the placeholders that `MarketsBoard`
 * shows before them. A row may grow beyond it.
 */
export const QUOTE_ROW_HEIGHT = 56;

type Editable = { editing: boolean; onRemove(): void };

type QuoteRowProps = Editable & {
  quote: MarketQuote;
  isFirst: boolean;
  isLast: boolean;
  /**
   * `delta` is -1 for a step up the list and 1 for a step down.
   */
  onMove(delta: number): void;
};

export function QuoteRow({ quote, isFirst, isLast, editing, onMove, onRemove }: QuoteRowProps) {
  const { name, spark, marketOpen, stale } = quote;
  // One colour serves both the curve and the percentage, so the two can't disagree.
  const color = changeColor(quote);
  const price = formatPrice(quote);
  const change = formatChangePct(quote.changePct);
  const status = marketStatus(quote);

  // Outside editing, the row is a single accessible element with one spoken label. While editing
  // it must not be, or a screen reader couldn't reach the buttons inside it.
  return (
    <View
      role="listitem"
      accessible={!editing}
      aria-label={editing ? undefined : [name, price, change, status].join(', ')}
      style={[cardStyles.surface, styles.row]}
    >
      <View style={styles.names}>
        <T variant="ui" numberOfLines={1}>
          {name}
        </T>
        <View style={styles.status}>
          <View style={[styles.dot, marketOpen && styles.openDot]} />
          <Text style={[cardStyles.meta, styles.statusText]}>
            {stale ? `${status} · ancien cours` : status}
          </Text>
        </View>
      </View>
      {editing ? (
        <View style={styles.controls}>
          <MoveButton icon="up" label={`Monter ${name}`} disabled={isFirst} onPress={() => onMove(-1)} />
          <MoveButton icon="dn" label={`Descendre ${name}`} disabled={isLast} onPress={() => onMove(1)} />
          <IconButton icon="trash" label={`Retirer ${name}`} onPress={onRemove} />
        </View>
      ) : (
        <>
          <Sparkline values={spark} width={84} height={30} color={color} />
          <View style={styles.figures}>
            <T variant="ui" style={tabular}>
              {price}
            </T>
            <Text style={[styles.change, { color }]}>{change}</Text>
          </View>
        </>
      )}
    </View>
  );
}

/**
 * The spread comes last, so a `color` given by the caller would replace the one chosen for a
 * disabled button.
 */
function MoveButton(button: IconButtonProps) {
  return <IconButton color={button.disabled ? line.interactive : undefined} {...button} />;
}

/**
 * Has no figures to make room for, so editing only adds the remove button and the reason stays in
 * sight. There are no move buttons here.
 */
export function MissingRow({
  item: { name, reason },
  editing,
  onRemove,
}: Editable & { item: UnavailableQuote }) {
  return (
    <View role="listitem" style={[cardStyles.surface, styles.row]}>
      <View style={styles.names}>
        <T variant="ui" numberOfLines={1}>
          {name}
        </T>
        <Text style={cardStyles.meta}>{unavailableText(reason)}</Text>
      </View>
      {editing && (
        <View style={styles.controls}>
          <IconButton icon="trash" label={`Retirer ${name}`} onPress={onRemove} />
        </View>
      )}
    </View>
  );
}

/**
 * `names` takes the width left over, and `figures` has a minimum width, so the curves line up from
 * row to row as long as the figures fit in 88.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s2,
    minHeight: QUOTE_ROW_HEIGHT,
    paddingHorizontal: space.s3,
    borderRadius: radius.md,
  },
  names: { flex: 1, gap: 2, paddingVertical: space.s2 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  statusText: { flexShrink: 1 },
  dot: { width: 7, height: 7, borderRadius: radius.pill, backgroundColor: colors.muted },
  openDot: { backgroundColor: semantic.ok },
  controls: { flexDirection: 'row', marginRight: -space.s2 },
  figures: { alignItems: 'flex-end', gap: 2, minWidth: 88 },
  change: { ...tabular, fontSize: 12.5, fontWeight: '600' },
});
