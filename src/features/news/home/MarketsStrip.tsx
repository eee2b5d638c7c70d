/*
 * Shows market quotes as a row of pills, each leading to the markets tab of the news page. The
 * outer component decides whether the strip appears at all; the inner one gets the quotes and lays
 * them out.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { formatChangePct, type MarketQuote } from '@/core/cloud';
import { changeColor } from '@/features/news/markets/quote-look';
import { useHomeTicker, useMarkets } from '@/features/news/markets/useMarkets';
import { ChipRow, colors, isActive, PressTarget, radius, space, T, tabular, useScreenLayout } from '@/ui';

export function MarketsStrip() {
  // `useMarkets` is called in a component of its own, so that it doesn't run here until the
  // ticker's data is truthy.
  return useHomeTicker().data ? <QuotePills /> : null;
}

function QuotePills() {
  const { pad } = useScreenLayout();
  const quotes = useMarkets().view?.quotes ?? [];
  // Covers both a view that isn't there yet and one without quotes, so that no empty group is
  // announced to screen readers.
  if (quotes.length === 0) return null;

  return (
    <View role="group" aria-label="Marchés" style={styles.strip}>
      <ChipRow pad={pad}>
        {quotes.map((quote) => (
          <QuotePill key={quote.symbol} quote={quote} />
        ))}
      </ChipRow>
    </View>
  );
}

function QuotePill({ quote }: { quote: MarketQuote }) {
  // Formatted once, so that the pill and its spoken label give the same figure.
  const change = formatChangePct(quote.changePct);
  return (
    <PressTarget
      role="button"
      aria-label={`${quote.name} ${change}, ouvrir la Bourse`}
      onPress={() => router.navigate('/actus?tab=bourse')}
      style={(state) => [styles.pill, isActive(state) && styles.activePill]}
    >
      <T variant="meta" style={styles.text}>
        {quote.name}
      </T>
      <T variant="meta" color={changeColor(quote)} style={styles.text}>
        {change}
      </T>
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  strip: { marginTop: space.s3 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s2,
    height: 44,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  activePill: { backgroundColor: colors.cardHover },
  text: { ...tabular, fontWeight: '600' },
});
