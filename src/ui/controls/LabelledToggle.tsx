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
export function LabelledToggle({ icon, figure, label, short, on, wide, onPress }: LabelledToggleProps) {
  if (!wide) {
    return (
      <IconButton
        kind="round"
        icon={icon}
        figure={figure}
        label={label}
        pressedState={on}
        onPress={onPress}
      />
    );
  }
  return (
    <Button
      variant={on ? 'light' : 'line'}
      icon={icon}
      label={short}
      accessibilityLabel={label}
      aria-selected={on}
      onPress={onPress}
    />
  );
}
