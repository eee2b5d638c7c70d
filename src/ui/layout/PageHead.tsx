import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { fonts } from '@/ui/text/fonts';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { fluid } from '@/ui/tokens/layout';
import { useScreenLayout } from './ScreenLayout';

/** At full size, such a word would be broken in two between a phone's back and menu buttons. */
const LONG_WORD = /\S{14}/;
const LONG_WORD_SCALE = 0.86;

type PageHeadProps = {
  title: string;
  sub?: string;
  actions?: ReactNode;
  leading?: ReactNode;
  flush?: boolean;
  fullTitle?: boolean;
  centred?: boolean;
  titleEmoji?: string | null;
  titleSize?: number;
  /** On a phone, gives `sub` a line of its own under the actions. */
  hasWideSub?: boolean;
};

export function PageHead({
  title,
  sub,
  actions,
  leading,
  flush = false,
  fullTitle = false,
  centred = false,
  titleEmoji = null,
  titleSize,
  hasWideSub = false,
}: PageHeadProps) {
  const { compact, pad, width } = useScreenLayout();
  const fontSize =
    titleSize ?? fluid.pageTitle(width) * (compact && LONG_WORD.test(title) ? LONG_WORD_SCALE : 1);
  const isSubApart = compact && hasWideSub;

  return (
    <View
      style={[
        styles.head,
        compact && styles.compactHead,
        isSubApart && styles.headAboveSub,
        { paddingHorizontal: flush ? 0 : pad },
      ]}
    >
      <View style={[styles.texts, compact && styles.compactTexts]}>
        {leading}
        <Text
          role="heading"
          aria-label={title}
          // Large already: any larger, its words would break.
          maxFontSizeMultiplier={1}
          numberOfLines={fullTitle ? undefined : 2}
          style={[
            styles.title,
            centred && styles.centred,
            { fontSize, lineHeight: compact ? Math.round(fontSize * 1.2) : 46 },
          ]}
        >
          {titleEmoji ? `${title}\u00A0${titleEmoji}` : title}
        </Text>
        {sub && !isSubApart ? <Text style={styles.sub}>{sub}</Text> : null}
      </View>
      {actions ? <View style={styles.actions}>{actions}</View> : null}
      {sub && isSubApart ? <Text style={[styles.sub, styles.wideSub]}>{sub}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: 16,
    marginBottom: 22,
  },
  compactHead: { gap: 10, marginBottom: 14 },
  headAboveSub: { alignItems: 'center', rowGap: 0 },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 200 },
  compactTexts: { minWidth: 120 },
  title: { fontFamily: fonts.display, fontWeight: '600', letterSpacing: -0.8, color: colors.fg },
  centred: { textAlign: 'center' },
  sub: { marginTop: 6, fontSize: 14, color: colors.muted },
  wideSub: { width: '100%', marginTop: 0 },
  actions: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
