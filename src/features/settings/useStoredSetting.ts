import { useEffect, useEffectEvent, useState } from 'react';
import { TaskQueue } from '@/core/base';
import { useApp, useFailureReport, useReturnCount } from '@/state';

export type SettingsOwner<Settings> = {
  settings(): Promise<Settings>;
  setSettings(settings: Settings): Promise<void>;
};

/**
 * Settings stored by a service, reloaded after each `refresh` and whenever the page returns. A change shows at
 * once and is rolled back if it can't be stored. `onStored` is called after each stored change.
 */
export function useStoredSetting<Settings extends object>(
  owner: SettingsOwner<Settings>,
  defaults: Settings,
  onStored?: () => Promise<unknown>,
): [Settings, (change: Partial<Settings>) => Promise<void>] {
  const report = useFailureReport();
  const [turns] = useState(() => new TaskQueue());
  const [stored, setStored] = useState(defaults);
  const [pending, setPending] = useState<readonly Partial<Settings>[]>([]);

  const read = useEffectEvent(() =>
    turns.enqueue(() => owner.settings().then(setStored, report('setting_not_read'))),
  );
  const { version } = useApp();
  const returns = useReturnCount();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each refresh and each return starts a reading
  useEffect(() => void read(), [version, returns]);

  // Merge over the stored value, not the shown one, which may still be the defaults.
  async function store(change: Partial<Settings>): Promise<void> {
    const next = { ...(await owner.settings()), ...change };
    await owner.setSettings(next);
    setStored(await owner.settings());
    onStored?.().catch(report('setting_not_applied'));
  }

  async function update(change: Partial<Settings>): Promise<void> {
    setPending((changes) => [...changes, change]);
    await turns.enqueue(() => store(change)).catch(report('setting_not_saved'));
    setPending((changes) => changes.filter((other) => other !== change));
  }

  return [Object.assign({}, stored, ...pending), update];
}
