/*
 * Covers its parent with a gradient and centres the title on it, in four lines at most. The title
 * is all that the palette is made from.
 */
import { StyleSheet, View } from 'react-native';
import { displayBold, gradient, heroPalette, stage, Text } from '@/ui';

/** Placeholder for missing artwork: the title, on colours of its own. */
export function TitleWash({ title, fontSize = 15 }: { title: string; fontSize?: number }) {
  const { surface, wash } = heroPalette(title);
  return (
    <View style={[styles.wash, { backgroundColor: surface }, gradient(wash)]}>
      <Text numberOfLines={4} style={[styles.title, { fontSize }]}>
        {title}
      </Text>
    </View>
  );
}

/**
 * Absolutely positioned, the wash takes no room in the layout, so the parent needs a size of its
 * own.
 */
const styles = StyleSheet.create({
  wash: { ...StyleSheet.absoluteFill, justifyContent: 'center', padding: 10 },
  title: { ...displayBold, color: stage.fg, textAlign: 'center' },
});
