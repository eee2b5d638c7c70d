/*
 * Ties a switch to one boolean preference: it shows the stored value, saves the change and reports
 * a failed save.
 */
import type { Preferences } from '@/core/base';
import { useApp, useFailureReport } from '@/state';
import { SwitchRow } from '@/ui';

/**
 * Keeps the names of boolean preferences, so naming another kind does not compile.
 */
type Flag = {
  [Name in keyof Preferences]: Preferences[Name] extends boolean ? Name : never;
}[keyof Preferences];

type PrefSwitchProps = { name: Flag; label: string; hint: string; disabled?: boolean };

export function PrefSwitch({ name, label, hint, disabled }: PrefSwitchProps) {
  const { prefs, updatePreferences } = useApp();
  const report = useFailureReport();
  return (
    <SwitchRow
      title={label}
      hint={hint}
      disabled={disabled}
      value={prefs[name]}
      onChange={(isOn) => updatePreferences({ [name]: isOn }).catch(report('preference_not_saved'))}
    />
  );
}
