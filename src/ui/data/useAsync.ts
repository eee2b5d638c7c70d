import { type DependencyList, useCallback, useEffect, useEffectEvent, useState } from 'react';

export type AsyncState<Data> = {
  /** The latest successful result; it stays through later runs and failures. */
  data: Data | undefined;
  error: Error | null;
  loading: boolean;
  reload: () => void;
};

type Outcome<Data> = Omit<AsyncState<Data>, 'reload'>;

/** Runs `load` at mount, when a key changes and on `reload`. Only the run started last counts. */
export function useAsync<Data>(load: () => Promise<Data>, keys: DependencyList): AsyncState<Data> {
  const [outcome, setOutcome] = useState<Outcome<Data>>({ data: undefined, error: null, loading: true });
  const [reloads, setReloads] = useState(0);
  const reload = useCallback(() => setReloads((count) => count + 1), []);
  const run = useEffectEvent(async () => load());

  // biome-ignore lint/correctness/useExhaustiveDependencies: the keys are there to start a run, not to be read
  useEffect(() => {
    let isLatest = true;
    setOutcome((last) => (last.loading ? last : { ...last, loading: true }));
    run().then(
      (data) => {
        if (isLatest) setOutcome({ data, error: null, loading: false });
      },
      (failure: unknown) => {
        if (isLatest) setOutcome(({ data }) => ({ data, error: toError(failure), loading: false }));
      },
    );
    return () => {
      isLatest = false;
    };
  }, [reloads, ...keys]);

  return { ...outcome, reload };
}

function toError(failure: unknown): Error {
  return failure instanceof Error ? failure : new Error(String(failure), { cause: failure });
}
