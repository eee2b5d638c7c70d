import { ActivityIndicator, StyleSheet } from 'react-native';
import { useImportActivity, useOnline } from '@/state';
import { colors, quoted, Text, tabular, z } from '@/ui';
import { BannerCard, type OnBannerHeight } from './BannerCard';

export function ImportBanner({ onHeight }: { onHeight: OnBannerHeight }) {
  const activity = useImportActivity();
  const isOnline = useOnline();
  if (!activity || !isOnline) return null;

  const doing = `Ivro range ${quoted(activity.label)}… `;
  const percent = Math.round(activity.progress * 100);
  return (
    <BannerCard
      spoken={doing}
      level={z.bar + 2}
      onHeight={onHeight}
      accessible
      role="progressbar"
      aria-label={doing}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={styles.card}
    >
      <ActivityIndicator aria-hidden size="small" color={colors.fg} />
      <Text style={styles.text}>
        {doing}
        <Text style={[styles.percent, tabular]}>{`${percent} %`}</Text>
      </Text>
    </BannerCard>
  );
}

const styles = StyleSheet.create({
  card: { pointerEvents: 'none' },
  text: { flex: 1, fontSize: 14, color: colors.fg },
  percent: { fontSize: 14, fontWeight: '700', color: colors.fg },
});
