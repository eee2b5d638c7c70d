/*
 * Loads the nearby events for a component, and loads them again when the events change or the user
 * returns. A load reads the settings, shows the cached events if there are any, then asks for
 * fresh ones. Each load puts its own run object in a ref, and an answer is shown only while that
 * run is still the current one.
 */
import { useEffect, useRef, useState } from 'react';
import { orNull } from '@/core/base';
import type { EventsService, NearbyEvents } from '@/core/cloud';
import { onEventsChanged, useApp, useLogger, useOnReturn } from '@/state';

export type EventsState =
  { status: 'loading' | 'no-place' | 'unavailable' } | { status: 'ready'; result: NearbyEvents };

/** What was shown stays until a newer load has something to show. */
export function useEvents(): { state: EventsState; refreshing: boolean; refresh(): Promise<void> } {
  const { events } = useApp().services;
  const logger = useLogger();
  const [state, setState] = useState<EventsState>({ status: 'loading' });
  const [refreshing, setRefreshing] = useState(false);
  const [reloads, setReloads] = useState(0);
  const current = useRef<object | null>(null);

  useEffect(() => onEventsChanged(() => setReloads((count) => count + 1)), []);
  useOnReturn(() => setReloads((count) => count + 1));

  useEffect(() => {
    // The object counts by identity: a new one per effect makes every older load's `show` do
    // nothing.
    const run = { reloads };
    current.current = run;
    const show = (next: EventsState) => current.current === run && setState(next);
    load(events, show).catch((error: unknown) => {
      logger.warn('events_not_loaded', { error });
      show({ status: 'unavailable' });
    });
  }, [events, logger, reloads]);

  async function refresh(): Promise<void> {
    const run = current.current;
    setRefreshing(true);
    const result = await orNull(() => events.nearby({ isByUser: true }), logger, 'events_not_refreshed');
    // A null result leaves the state as it is. A reload started during the wait has replaced the
    // run, so this older answer is dropped.
    if (result && current.current === run) setState({ status: 'ready', result });
    setRefreshing(false);
  }

  return { state, refreshing, refresh };
}

async function load(events: EventsService, show: (state: EventsState) => unknown): Promise<unknown> {
  if (!(await events.settings()).place) return show({ status: 'no-place' });
  const cached = await events.cached();
  if (cached) show({ status: 'ready', result: cached });
  const result = await events.nearby();
  return show(result ? { status: 'ready', result } : { status: 'unavailable' });
}
