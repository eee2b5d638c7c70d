/*
 * Ties a RoomPoller to a component: its readings become React state, and it runs only while the
 * page is in sight.
 */
import { useEffect, useState } from 'react';
import { systemClock, systemTimers } from '@/core/base';
import type { PicksService } from '@/core/picks';
import { useForeground, useIsCovered } from '@/state';
import { RoomPoller, type RoomReading } from './room-poller';

export type RoomBoardState = RoomReading & { refresh(): Promise<void> };

/** For one room: key the calling component by the room's code. It polls while the page is visible. */
export function useRoomBoard(service: PicksService, code: string): RoomBoardState {
  const [reading, onReading] = useState<RoomReading>({ board: undefined, failure: null });
  // Built once, with the first `service` and `code` it sees; later values are ignored, hence the
  // key.
  const [poller] = useState(
    () =>
      new RoomPoller({ read: () => service.board(code), onReading, now: systemClock, timers: systemTimers }),
  );
  // On its own line because a hook placed after && would be skipped on some renders.
  const isCovered = useIsCovered();
  const isInSight = useForeground() && !isCovered;

  // run returns its pause function, which serves as the effect's cleanup. Each return into sight
  // reads at once.
  useEffect(() => (isInSight ? poller.run() : undefined), [poller, isInSight]);
  return { ...reading, refresh: () => poller.refresh() };
}
