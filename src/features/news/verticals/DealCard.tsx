/*
 * Draws one deal as a card with its picture on the left and its heat, title, prices, meta line and
 * button on the right. The labels come ready-made from the copy helpers, which return null for a
 * value the deal lacks, and the card leaves out the matching text. The card surface itself has no
 * press handler: only the button opens the deal, by passing it whole to onOpen.
 */
import { StyleSheet, View } from 'react-native';
import type { UiLanguage } from '@/core/base';
import type { Deal } from '@/core/cloud';
import { cardStyles } from '@/features/news/list/Card';
import { Button, colors, FallbackPicture, radius, semantic, space, Text, tabular } from '@/ui';
import { dealMeta, discountLabel, heatLabel, moneyLabel } from './verticals-copy';

type DealCardProps = {
  deal: Deal;
  /**
   * Applies to both the price and the old price; the deal itself is not asked for a currency.
   */
  currency: string;
  language: UiLanguage;
  now: number;
  onOpen(deal: Deal): void;
};

export function DealCard({ deal, currency, language, now, onOpen }: DealCardProps) {
  // Heat is compared with null below because 0 is a real value: it shows as "0°" in the muted
  // colour, while anything above 0 turns orange. The spoken label uses the plain number in place
  // of the emoji and degree sign.
  const { title, image, heat } = deal;
  // Null when the amount is unknown. The price line is drawn as soon as one of price, old price or
  // discount exists, so a deal with only a discount still shows it.
  const price = moneyLabel(deal.price, currency, language);
  const oldPrice = moneyLabel(deal.oldPrice, currency, language);
  const discount = discountLabel(deal);

  return (
    <View style={[cardStyles.surface, styles.card]}>
      <View style={styles.picture}>
        <FallbackPicture uri={image} fit="contain" />
      </View>
      <View style={styles.texts}>
        {heat !== null && (
          <Text aria-label={`Température ${heat} degrés`} style={[styles.heat, heat > 0 && styles.hot]}>
            {heatLabel(heat)}
          </Text>
        )}
        <Text numberOfLines={3} style={cardStyles.title}>
          {title}
        </Text>
        {(price || oldPrice || discount) && (
          <View style={styles.prices}>
            {price && <Text style={styles.price}>{price}</Text>}
            {oldPrice && <Text style={styles.oldPrice}>{oldPrice}</Text>}
            {discount && <Text style={styles.discount}>{discount}</Text>}
          </View>
        )}
        <Text numberOfLines={2} style={[cardStyles.meta, styles.meta]}>
          {dealMeta(deal, now)}
        </Text>
        <Button
          small
          variant="line"
          label="Voir l’offre"
          accessibilityHint="Ouvre la page d’origine dans Ivro"
          onPress={() => onOpen(deal)}
          style={styles.button}
        />
      </View>
    </View>
  );
}

/**
 * The automatic top margin on the button takes up the spare height, which keeps it at the foot of
 * the text column when the card is stretched.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, flexDirection: 'row', gap: 14, padding: 14 },
  picture: {
    width: 96,
    height: 96,
    overflow: 'hidden',
    borderRadius: radius.md,
    backgroundColor: colors.raised,
  },
  texts: { flex: 1, gap: space.s1 },
  heat: { fontSize: 13, fontWeight: '700', color: colors.muted },
  hot: { color: '#F08A2C' },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s2 },
  price: { ...tabular, fontSize: 20, fontWeight: '700', color: colors.fg },
  oldPrice: { fontSize: 13, textDecorationLine: 'line-through', color: colors.muted },
  discount: { fontSize: 13, fontWeight: '700', color: semantic.ok },
  meta: { marginBottom: 6 },
  button: { alignSelf: 'flex-start', marginTop: 'auto' },
});
