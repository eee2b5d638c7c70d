import { StyleSheet, View } from 'react-native';
import { useIsCovered } from '@/state';
import {
  colors,
  FallbackPicture,
  gradient,
  parseColor,
  rgba,
  useAmbient,
  useContentInsets,
  useHeroPalette,
  useScreenLayout,
} from '@/ui';

const HEIGHT = { compact: 200, regular: 260 };
/** Held sideways, a phone would otherwise open on the backdrop alone. */
const MAX_WINDOW_SHARE = 0.34;
const OVERLAP = 60;
/** On a small phone the poster rises over most of the band, which keeps the play button above the dock. */
const SHORT_WINDOW = { below: 740, overlap: 170 };

const shade = (opacity: number) => rgba(parseColor(colors.bg), opacity);

/** The band at the top of a title's page. It runs under the status bar, and what follows overlaps its foot. */
export function DetailBackdrop({ uri, title }: { uri: string | null; title: string }) {
  const { compact, height: windowHeight } = useScreenLayout();
  const { top } = useContentInsets();
  const { wash, ambient } = useHeroPalette(uri, title);
  // Released while covered, so that the colours are claimed again on the way back from another title.
  useAmbient(useIsCovered() ? null : ambient);
  const height = Math.min(compact ? HEIGHT.compact : HEIGHT.regular, windowHeight * MAX_WINDOW_SHARE);
  const isShort = compact && windowHeight < SHORT_WINDOW.below;
  const overlap = isShort ? Math.min(SHORT_WINDOW.overlap, height) : OVERLAP;

  return (
    <View
      aria-hidden
      style={[styles.band, { height: height + top, marginTop: -top, marginBottom: -overlap }]}
    >
      <FallbackPicture uri={uri} style={styles.picture}>
        <View style={[StyleSheet.absoluteFill, gradient(wash)]} />
      </FallbackPicture>
      <View style={styles.fade} />
      <View style={styles.tail} />
    </View>
  );
}

const styles = StyleSheet.create({
  band: { pointerEvents: 'none' },
  picture: { opacity: 0.92 },
  fade: {
    ...StyleSheet.absoluteFill,
    ...gradient(`linear-gradient(to bottom, ${shade(0)} 0%, ${shade(0.25)} 45%, ${shade(1)} 100%)`),
  },
  // Continues the fade into the ambient colours, which would otherwise start with a hard edge.
  tail: {
    position: 'absolute',
    top: '100%',
    left: 0,
    right: 0,
    height: 220,
    ...gradient(`linear-gradient(to bottom, ${shade(1)} 0%, ${shade(0)} 100%)`),
  },
});
