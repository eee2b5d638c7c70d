import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Polygon, Stop } from 'react-native-svg';
import type { MatchLook } from '@/features/matches/colors/side-colors';
import { gradient } from '@/ui';
import { SURFACE_HEIGHT, SURFACE_WIDTH, SurfaceLines } from './SurfaceLines';

/** The share of a team's wash that is left where the two halves meet. */
const INNER_WASH = 0.35;

type BackdropProps = MatchLook & {
  /** Leaves out the touch lines, which would strike through the first line of a tall card. */
  closeUp?: boolean;
};

const WHOLE_FIELD = `0 0 ${SURFACE_WIDTH} ${SURFACE_HEIGHT}`;
const CLOSE_UP = `0 16 ${SURFACE_WIDTH} ${SURFACE_HEIGHT - 32}`;

/** The sport's field under the two teams' colours. It fills its parent, which clips it. */
export function Backdrop({ theme, home, away, closeUp = false }: BackdropProps) {
  // In a browser, gradient names are shared by the whole page.
  const id = useId();
  const [top, bottom] = theme.base;

  return (
    <View aria-hidden style={[styles.layer, gradient(`linear-gradient(to bottom, ${top}, ${bottom})`)]}>
      <Svg width="100%" height="100%" viewBox="0 0 100 100" preserveAspectRatio="none" style={styles.layer}>
        <Defs>
          <LinearGradient id={`${id}home`} x1="0" y1="0" x2="1" y2="0">
            <Stop offset="0" stopColor={home.source} stopOpacity={home.alpha} />
            <Stop offset="1" stopColor={home.source} stopOpacity={home.alpha * INNER_WASH} />
          </LinearGradient>
          <LinearGradient id={`${id}away`} x1="1" y1="0" x2="0" y2="0">
            <Stop offset="0" stopColor={away.source} stopOpacity={away.alpha} />
            <Stop offset="1" stopColor={away.source} stopOpacity={away.alpha * INNER_WASH} />
          </LinearGradient>
        </Defs>
        <Polygon points="0,0 60,0 40,100 0,100" fill={`url(#${id}home)`} />
        <Polygon points="60,0 100,0 100,100 40,100" fill={`url(#${id}away)`} />
      </Svg>
      <Svg
        width="100%"
        height="100%"
        viewBox={closeUp ? CLOSE_UP : WHOLE_FIELD}
        preserveAspectRatio="xMidYMid slice"
        style={styles.layer}
      >
        <SurfaceLines surface={theme.surface} line={theme.line} />
      </Svg>
      <View style={[styles.layer, styles.scrim]} />
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  scrim: gradient('linear-gradient(to bottom, rgba(0, 0, 0, 0) 35%, rgba(0, 0, 0, 0.55) 100%)'),
});
