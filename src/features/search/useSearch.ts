/*
 * Holds the state of the search screen: the typed text, the query that follows it after a pause,
 * and the rows of two searches that run side by side, one for channels and programmes, one for the
 * catalogue. An Enter pressed ahead of the answers is kept in `pending`, and an effect settles it
 * once both searches have answered for its text. Opening a row, typing another text or covering
 * the screen drops it.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { Keyboard } from 'react-native';
import type { IvroServices } from '@/core/services';
import { openVod } from '@/features/posters';
import { useApp, useIsCovered } from '@/state';
import { appendVod, channelRows, resultForEnter, type SearchResult, type SearchRow } from './search-rows';
import { submitStep } from './submit-step';
import { useAnswer } from './useAnswer';

const SEARCH_DELAY_MS = 120;

export type SearchState = {
  typed: string;
  /** The trimmed text that is searched. */
  query: string;
  /**
   * While a search runs, these can still be the rows of an earlier text.
   */
  rows: readonly SearchRow[];
  /** False while one of the searches has yet to add its rows. */
  hasAllRows: boolean;
  busy: boolean;
  /**
   * Stays false until both searches have ended, even if one has already failed.
   */
  failed: boolean;
  type: (text: string) => void;
  submit: () => void;
  retry: () => void;
  open: (result: SearchResult) => void;
};

/** An Enter press that waits for the results. After a failed search it stays pending until a retry. */
type PendingSubmission = { text: string; isHeld: boolean };

export function useSearch(): SearchState {
  const { services, playChannel, playVod } = useApp();
  const [typed, setTyped] = useState('');
  const [query, setQuery] = useState('');
  const [attempt, setAttempt] = useState(0);
  const [pending, setPending] = useState<PendingSubmission | null>(null);

  useEffect(() => {
    const timer = setTimeout(() => setQuery(typed), SEARCH_DELAY_MS);
    return () => clearTimeout(timer);
  }, [typed]);

  const channels = useAnswer(query, attempt, searchChannels);
  const catalogue = useAnswer(query, attempt, searchCatalogue);
  const liveRows = useMemo(() => channelRows(channels.found ?? []), [channels.found]);
  const allRows = useMemo(
    () => appendVod(liveRows, catalogue.found, catalogue.q ?? ''),
    [liveRows, catalogue.found, catalogue.q],
  );
  // A blank query hides the last rows at once, before the searches have answered it.
  const rows = query.trim() ? allRows : [];
  const busy = channels.busy || catalogue.busy;
  const failed = !busy && (channels.failed || catalogue.failed);
  // Null while the answers belong to different texts: with channels for "mer" and films still for
  // "m", an Enter for "mer" waits.
  const answeredFor = channels.q === catalogue.q ? channels.q : null;
  const first = resultForEnter(rows, answeredFor ?? '');
  const stepFor = (text: string) => submitStep({ typed: text, answeredFor, busy, hasResult: !!first });

  function open(result: SearchResult): void {
    // Dropped first, so that a waiting Enter doesn't open a second result later.
    setPending(null);
    Keyboard.dismiss();
    if (result.kind === 'channel') void playChannel(result.hit.channel, result.zapList);
    else if (result.kind === 'program') void playChannel(result.pick.channel);
    else if (result.kind === 'vod') openVod(result.item);
    else void playVod(services.vod.episodeRequest(result.seriesId, result.season, result.episode));
  }

  const isCovered = useIsCovered();
  // State may be set during a render here because each branch makes its own condition false, which
  // ends the repetition.
  if (pending && isCovered) setPending(null);
  else if (pending && !pending.isHeld && failed) setPending({ ...pending, isHeld: true });

  // An answer without results counts too; otherwise the Enter would stay and act on a later one.
  const isAnswered = pending !== null && stepFor(pending.text) !== 'wait';
  const settle = useEffectEvent(() => {
    setPending(null);
    if (first && !pending?.isHeld) open(first);
  });
  useEffect(() => {
    if (isAnswered) settle();
  }, [isAnswered]);

  return {
    typed,
    query: query.trim(),
    rows,
    hasAllRows: !busy || answeredFor === query.trim(),
    busy,
    failed,
    open,
    type(text) {
      setTyped(text);
      // Compared trimmed, so a space added after Enter keeps it waiting.
      setPending((current) => (current?.text === text.trim() ? current : null));
    },
    submit() {
      const step = stepFor(typed);
      if (step === 'act' && first) open(first);
      if (step !== 'wait') return;
      setPending({ text: typed.trim(), isHeld: false });
      // Skips the typing delay. The timer still running then sets the same text, which changes
      // nothing.
      setQuery(typed);
    },
    retry() {
      setAttempt(attempt + 1);
      setPending(pending && { ...pending, isHeld: false });
    },
  };
}

/**
 * Defined outside the hook because `useAnswer` depends on the function itself: one made at each
 * render would start a new search each time.
 */
function searchChannels({ library }: IvroServices, query: string) {
  return library.searchAll(query);
}

function searchCatalogue({ vod }: IvroServices, query: string) {
  return vod.search(query);
}
