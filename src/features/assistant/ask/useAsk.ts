/*
 * Trims a wish, sends it to the assistant and turns success, an empty result or a rejection into
 * one state for the sheet to render.
 */
import { useRef, useState } from 'react';
import type { Logger } from '@/core/base';
import type { AssistantAnswer } from '@/core/cloud';
import type { IvroServices } from '@/core/services';

export type AskState =
  { status: 'idle' | 'asking' | 'failed' } | { status: 'answered'; answer: AssistantAnswer };

/** The result of the latest request. A late response to an earlier one is dropped. */
export function useAsk(assistant: Pick<IvroServices['assistant'], 'suggest'>, logger: Logger) {
  const [state, setState] = useState<AskState>({ status: 'idle' });
  // A ref, since each call must read the current number after its await, not the value from the
  // render it started in.
  const latest = useRef(0);

  async function ask(text: string): Promise<void> {
    const wish = text.trim();
    if (!wish) return;
    latest.current += 1;
    const request = latest.current;
    setState({ status: 'asking' });
    const outcome = await assistant.suggest(wish).then(
      (answer): AskState => (answer ? { status: 'answered', answer } : { status: 'idle' }),
      (error: unknown): AskState => {
        logger.warn('assistant_failed', { error });
        return { status: 'failed' };
      },
    );
    // If request 1 answers after request 2 has begun, 1 differs from 2 and its outcome is dropped,
    // even a failure.
    if (request === latest.current) setState(outcome);
  }

  return { state, ask };
}
