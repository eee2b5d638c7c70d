/*
 * Lists the controls it is given as the lines of a menu, and hands the picked one back whole:
 * running it and closing the menu are up to the caller.
 */
import type { PlayerControl } from '@/features/player/controls/control-list';
import { PopoverFrame } from './PopoverFrame';
import { PopoverLine } from './PopoverLine';

type MorePopoverProps = { controls: readonly PlayerControl[]; onPick(control: PlayerControl): void };

export function MorePopover({ controls, onPick }: MorePopoverProps) {
  return (
    <PopoverFrame label="Plus d’options">
      {controls.map((control) => (
        <PopoverLine
          key={control.id}
          icon={control.icon}
          title={control.label}
          isSelected={control.pressed === true}
          onPress={() => onPick(control)}
        />
      ))}
    </PopoverFrame>
  );
}
