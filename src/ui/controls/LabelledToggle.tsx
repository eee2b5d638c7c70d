import type { IconName } from '@/ui/icons/glyphs';
import { Button } from './Button';
import { IconButton } from './IconButton';

type LabelledToggleProps = {
  icon: IconName;
  /** What the round form shows in place of the icon. */
  figure?: number | null;
  /** For a screen reader. */
  label: string;
  /** What the wide form shows. */
  short: string;
  on: boolean;
  wide: boolean;
  onPress: () => void;
};

/** A button with a label where there is room, a round one elsewhere. */
export function LabelledToggle({ figure, short, on, wide, ...button }: LabelledToggleProps) {
  if (!wide) return <IconButton {...button} kind="round" figure={figure} pressedState={on} />;
  return (
    <Button
      {...button}
      variant={on ? 'light' : 'line'}
      label={short}
      accessibilityLabel={button.label}
      aria-selected={on}
    />
  );
}
