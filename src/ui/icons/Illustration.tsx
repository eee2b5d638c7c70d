/*
 * Draws a scene from `SCENES` as stacked paths, from the faded lines at the back to the accent dot
 * in front. Parts that a scene lacks are skipped.
 */
import { G, Path } from 'react-native-svg';
import { colors, semantic } from '@/ui/tokens/colors';
import { Drawing } from './Drawing';
import { type IllustrationName, SCENES } from './scenes';

type IllustrationProps = {
  name: IllustrationName;
  width?: number;
  onStage?: boolean;
  tone?: 'accent' | 'alert';
};

/**
 * The height follows from the width, to keep the scene's proportions: a width of 80 gives a height
 * of 56.
 */
export function Illustration({ name, width = 160, onStage = false, tone = 'accent' }: IllustrationProps) {
  // Only own keys count, so an inherited one such as `toString` is refused as well.
  if (!Object.hasOwn(SCENES, name)) throw new Error(`Unknown illustration ${name}`);
  const { lines, heavyLines, faded, stars, accentLines, accentDot } = SCENES[name];
  // On a stage the ink is a fixed light grey at about 65% opacity, whatever the theme's colours.
  const ink = onStage ? '#F3F5F8A6' : colors.muted;
  const accent = tone === 'alert' ? semantic.live : colors.accent;
  return (
    <Drawing width={width} height={(width * 112) / 160} viewBox="0 0 160 112">
      <G strokeWidth={1.75}>
        {faded && <Path d={faded.lines} stroke={ink} opacity={faded.opacity} />}
        <Path d={lines} stroke={ink} />
        {heavyLines && <Path d={heavyLines} stroke={ink} strokeWidth={3.5} />}
        {stars && <Path d={stars} fill={ink} />}
        {accentLines && <Path d={accentLines} stroke={accent} />}
        {accentDot && <Path d={accentDot} fill={accent} />}
      </G>
    </Drawing>
  );
}
