/*
 * Shows a failure as a card-like row with a message and a button to try again.
 */
import { StyleSheet, View } from 'react-native';
import { Button, colors, Icon, space, T } from '@/ui';
import { cardStyles } from './Card';
import { CARD_GAP } from './list-rows';

export const SERVICE_SILENT = 'Le service d’Ivro ne répond pas pour l’instant.';

export function RetryRow({ text, onRetry }: { text: string; onRetry(): void }) {
  return (
    <View style={[cardStyles.surface, styles.row]}>
      <Icon name="wifioff" color={colors.muted} />
      <T variant="meta" muted style={styles.text}>
        {text}
      </T>
      <Button variant="text" label="Réessayer" hitSlop={10} onPress={onRetry} />
    </View>
  );
}

/**
 * The text takes the free width, so a long message wraps and the button stays at the edge. The
 * bottom margin matches the gap under card rows.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s3, marginBottom: CARD_GAP, padding: 14 },
  text: { flex: 1, fontSize: 14, lineHeight: 19 },
});
