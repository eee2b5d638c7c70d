/*
 * Draws the head of a section: the title, a count and an explanation at the left, `more` at the
 * right. The `compact` flag picks one of two style sheets: `inline` sets the explanation beside
 * the title, `stacked` puts it underneath and cuts it to one line.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { useScreenLayout } from './ScreenLayout';

type SectionHeaderProps = {
  title: string;
  why?: string;
  /** Short enough to stand beside the title on any screen. */
  count?: string;
  more?: ReactNode;
};

export function SectionHeader({ title, why, count, more }: SectionHeaderProps) {
  const { compact, pad } = useScreenLayout();
  // A count overrides half of this choice: the lead is then `inline` even when compact, which
  // keeps the count beside the title, while the title keeps its `stacked` size.
  const sized = compact ? stacked : inline;

  return (
    <View style={[styles.header, { paddingHorizontal: pad }]}>
      <View style={count ? inline.lead : sized.lead}>
        <Text role="heading" numberOfLines={compact ? 2 : undefined} style={[styles.title, sized.title]}>
          {title}
        </Text>
        {count ? <Text style={styles.why}>{count}</Text> : null}
        {why ? (
          <Text numberOfLines={compact ? 1 : undefined} style={[styles.why, !compact && inline.why]}>
            {why}
          </Text>
        ) : null}
      </View>
      {more}
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    marginBottom: 12,
  },
  title: { fontWeight: '700', color: colors.fg },
  why: { fontSize: 12.5, fontWeight: '400', color: colors.muted },
});

/**
 * The explanation stays beside the title only while 180 is free. In a lead 400 wide, a title of
 * 250 and the gap leave 140, so it wraps to the next line.
 */
const inline = StyleSheet.create({
  lead: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: 10 },
  title: { maxWidth: '100%', fontSize: 20, letterSpacing: -0.3 },
  why: { flex: 1, minWidth: 180 },
});

const stacked = StyleSheet.create({
  lead: { flex: 1, gap: 2 },
  title: { fontSize: 18, lineHeight: 22, letterSpacing: -0.18 },
});
