/*
 * Renders a text line through useFrench, passing the other text settings on. It renders nothing
 * when there is no text to show, so no blank line takes up room.
 */
import type { DisplaySurface, DisplayTextKind } from '@/core/cloud';
import { Text, type TextProps } from '@/ui';
import { useFrench } from './useFrench';

type FrenchLineProps = Omit<TextProps, 'children'> & {
  text: string | null | undefined;
  kind: DisplayTextKind;
  surface: DisplaySurface;
  adult?: boolean;
};

export function FrenchLine({ text, kind, surface, adult, ...settings }: FrenchLineProps) {
  const shown = useFrench(text, kind, surface, { adult });
  return shown ? <Text {...settings}>{shown}</Text> : null;
}
