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
const SHORT_WINDOW_BELOW = 740;
/** What the poster leaves free when it rises: a narrow page has it beside the back button, a wide one under it. */
const RAISED_TOP = { compact: 30, regular: 80 };

const shade = (opacity: number) => rgba(parseColor(colors.bg), opacity);

/** The band at the top of a title's page. It runs under the status bar, and what follows overlaps its foot. */
export function DetailBackdrop({ uri, title }: { uri: string | null; title: string }) {
  const { compact, height: windowHeight } = useScreenLayout();
  const { top } = useContentInsets();
  const { wash, ambient } = useHeroPalette(uri, title);
  // Released while covered, so that the colours are claimed again on the way back from another title.
  useAmbient(useIsCovered() ? null : ambient);
  const height = Math.min(compact ? HEIGHT.compact : HEIGHT.regular, windowHeight * MAX_WINDOW_SHARE);
  // Without a picture the band would be an empty stretch, and on a small phone it would push the play button
  // under the dock.
  const isRaised = !uri || (compact && windowHeight < SHORT_WINDOW_BELOW);
  const overlap = isRaised ? height - (compact ? RAISED_TOP.compact : RAISED_TOP.regular) : OVERLAP;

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
