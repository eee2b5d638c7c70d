/*
 * Shows an error message beside an alert icon in a tinted box, and passes the text to
 * `useLiveRegion` for screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/ui/icons/Icon';
import { T } from '@/ui/text/T';
import { semantic } from '@/ui/tokens/colors';
import { shape } from '@/ui/tokens/metrics';
import { useLiveRegion } from './useLiveRegion';

/** A failure that needs reading, in a sheet or on a page. Renders nothing without a text. */
export function ErrorNote({ text }: { text: string | null | undefined }) {
  // Must stay above the early return, since hooks have to run on every render; it is therefore
  // also called without a text.
  const live = useLiveRegion(text, 'assertive');
  if (!text) return null;
  return (
    <View accessible role="alert" aria-live={live} style={styles.note}>
      <Icon name="alert" size={18} color={semantic.live} />
      <T variant="meta" style={styles.text}>
        {text}
      </T>
    </View>
  );
}

/**
 * The suffixes add alpha to a six-digit hex colour: `66` is 102 / 255, or 40 %, and `1A` is about
 * 10 %.
 */
const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    gap: 10,
    padding: 12,
    marginBottom: 14,
    borderRadius: shape.thumb,
    borderWidth: 1,
    borderColor: `${semantic.live}66`,
    backgroundColor: `${semantic.live}1A`,
  },
  text: { flex: 1, lineHeight: 19 },
});
