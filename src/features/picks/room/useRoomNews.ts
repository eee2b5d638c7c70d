/*
 * Reacts to each new reading of a room with toasts, haptics and the caller's callbacks. Failures
 * and boards have separate effects, since a reading can carry both. The handlers are effect
 * events, so they use the latest callbacks without making the effects run again.
 */
import { useEffect, useEffectEvent } from 'react';
import {
  type PicksBoard,
  type PicksFailure,
  type PicksRound,
  type PicksService,
  shouldCelebrate,
} from '@/core/picks';
import { haptic, useToast } from '@/ui';
import type { RoomReading } from './room-poller';

type Reactions = { onRoomLost(): void; onWin(round: PicksRound): void };

/** Tells the user what a new reading means for them: a lost room, a badge, a round won. */
export function useRoomNews(
  service: PicksService,
  code: string,
  { board, failure }: RoomReading,
  reactions: Reactions,
): void {
  const toast = useToast();

  const reactToFailure = useEffectEvent(async ({ kind, code: cause }: PicksFailure) => {
    // Tested before `kind`, so that a removed member gets this message whatever the kind. Other
    // failures pass silently here.
    if (cause === 'not_member') {
      toast('Vous n’êtes plus dans ce salon.', 'error');
      // Awaited first, so the room is already forgotten when the caller reacts to its loss.
      await service.forgetRoom(code);
      reactions.onRoomLost();
    } else if (kind === 'gone') {
      toast('Ce salon a expiré. Créez-en un nouveau.', 'error');
      reactions.onRoomLost();
    }
  });

  // Both are recorded as announced before they are shown, so neither is dropped when a newer board arrives.
  const announceBadges = useEffectEvent(async (read: PicksBoard) => {
    const badges = await service.newBadges(read);
    if (badges.length === 0) return;
    const names = badges.map(({ emoji, label }) => `${emoji} ${label}`).join(' · ');
    toast(`${names} ${badges.length > 1 ? 'débloqués' : 'débloqué'} !`);
    haptic('success');
  });
  const celebrate = useEffectEvent(async (read: PicksBoard, isCurrent: () => boolean) => {
    const round = shouldCelebrate(read, await service.celebrated(code));
    // Checked after the wait and before the mark. If a newer board came meanwhile, the round stays
    // unmarked and the newer board's own run can celebrate it.
    if (!round || !isCurrent()) return;
    await service.markCelebrated(code, round.match.id);
    reactions.onWin(round);
    haptic('success');
  });

  useEffect(() => {
    if (failure) void reactToFailure(failure);
  }, [failure]);

  // The poller keeps the same board object after a failed read, so a failure alone doesn't start
  // this again.
  useEffect(() => {
    if (!board) return;
    let isCurrent = true;
    void announceBadges(board);
    void celebrate(board, () => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [board]);
}
