/*
 * Lists the ways to stop playback later and checks the one that is running. The lines come from
 * sleepOptions, a press hands the option's choice to onPick, and the result returns through the
 * sleep prop.
 */
import type { PlayItem } from '@/core/base';
import type { SleepChoice, SleepState } from '@/core/playback';
import { PopoverFrame } from './PopoverFrame';
import { PopoverLine } from './PopoverLine';
import { isSleepOption, sleepOptions } from './sleep-options';

type SleepPopoverProps = {
  kind: PlayItem['kind'];
  programmeEnd: number | null;
  now: number;
  /**
   * Null when no timer runs; the line that calls onPick(null) is then left out.
   */
  sleep: SleepState | null;
  onPick(choice: SleepChoice | null): void;
};

export function SleepPopover({ kind, programmeEnd, now, sleep, onPick }: SleepPopoverProps) {
  return (
    <PopoverFrame label="Veille" header="Arrêter la lecture dans">
      {sleepOptions(kind, programmeEnd, now).map((option) => (
        <PopoverLine
          key={option.key}
          title={option.label}
          isSelected={isSleepOption(option, sleep)}
          onPress={() => onPick(option.choice)}
        />
      ))}
      {sleep && <PopoverLine title="Désactiver la veille" onPress={() => onPick(null)} />}
    </PopoverFrame>
  );
}
