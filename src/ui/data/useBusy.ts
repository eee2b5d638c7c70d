import { useRef, useState } from 'react';

export type Busy = {
  isBusy: boolean;
  /** Does nothing while another task runs. Rejects when its own task does. */
  run(task: () => Promise<void>): Promise<void>;
};

/** One operation at a time, for the buttons of a sheet. */
export function useBusy(): Busy {
  const [isBusy, setBusy] = useState(false);
  // Two presses can come before the next render has disabled the button.
  const isRunning = useRef(false);

  async function run(task: () => Promise<void>): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    await Promise.resolve()
      .then(task)
      .finally(() => {
        isRunning.current = false;
        setBusy(false);
      });
  }

  return { isBusy, run };
}
