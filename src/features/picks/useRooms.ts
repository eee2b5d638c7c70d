/*
 * Reads the user's rooms and nickname, and tracks which room is selected. A room just entered is
 * laid over the list until a fresh read replaces it.
 */
import { useState } from 'react';
import { orNull } from '@/core/base';
import type { PicksRoom, PicksService } from '@/core/picks';
import { useLogger, useScreenData } from '@/state';

export type Rooms = {
  /** Newest first; undefined until they are read. */
  rooms: PicksRoom[] | undefined;
  selected: PicksRoom | undefined;
  nickname: string;
  select(code: string): void;
  /** Selects a room just created or joined, which the list doesn't hold yet. */
  enter(room: PicksRoom): void;
  reload(): void;
};

export function useRooms(service: PicksService): Rooms {
  const logger = useLogger();
  const { data, reload } = useScreenData(
    async () => {
      // A nickname that can't be read becomes an empty string, so the rooms still show.
      const [rooms, identity] = await Promise.all([
        service.rooms(),
        orNull(() => service.identity(), logger, 'picks_identity_unread'),
      ]);
      return { rooms, nickname: identity?.nickname ?? '' };
    },
    [service, logger],
    { keepWhenLocked: true },
  );
  const [code, select] = useState<string | null>(null);
  const [entered, setEntered] = useState<{ room: PicksRoom; before: typeof data } | null>(null);

  // Compares by identity: each read returns a new object, so the entered room stops being added as
  // soon as data differs from what it was on entry.
  const pending = entered && entered.before === data ? entered.room : null;
  const rooms = pending
    ? [pending, ...(data?.rooms ?? []).filter((room) => room.code !== pending.code)]
    : data?.rooms;

  return {
    rooms,
    selected: rooms?.find((room) => room.code === code) ?? rooms?.[0],
    nickname: data?.nickname ?? '',
    select,
    enter(room) {
      setEntered({ room, before: data });
      select(room.code);
      reload();
    },
    reload,
  };
}
