import { useContext } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { MAX_FONT_SCALE } from '@/ui/tokens/type';
import { FontScaleContext } from './FontScaleContext';

type Scaling = {
  allowFontScaling?: boolean;
  maxFontSizeMultiplier?: number | null;
  style?: StyleProp<TextStyle>;
};

/**
 * The text's properties, under which the system's font size setting enlarges it up to its limit only. Android
 * applies that limit to the letters and gives line heights and letter spacing the whole setting. Beyond the
 * limit, text is therefore handed over at its final size.
 */
export function useCappedScale<Props extends Scaling>(props: Props): Props & Scaling {
  const fontScale = useContext(FontScaleContext);
  const limit = props.maxFontSizeMultiplier ?? MAX_FONT_SCALE;
  if (props.allowFontScaling === false || fontScale <= limit) {
    return { ...props, maxFontSizeMultiplier: limit };
  }
  return { ...props, allowFontScaling: false, style: [props.style, enlarged(props.style, limit)] };
}

function enlarged(style: StyleProp<TextStyle>, scale: number): TextStyle {
  const { fontSize, lineHeight, letterSpacing } = StyleSheet.flatten(style) ?? {};
  return {
    ...(fontSize !== undefined && { fontSize: fontSize * scale }),
    ...(lineHeight !== undefined && { lineHeight: lineHeight * scale }),
    ...(letterSpacing !== undefined && { letterSpacing: letterSpacing * scale }),
  };
}
