/*
 * Shows one room: its head, a banner for a round just won, and either the matches or the
 * standings. The board comes from useRoomBoard, which polls it, and the same reading goes to
 * useRoomNews, which turns it into toasts and into the onWin and onRoomLost callbacks. The chosen
 * tab and the won round belong to the parent and come back as props. Saving a pick and removing a
 * player both end in a refresh, so the screen changes through a new reading and not through local
 * edits.
 */
import { StyleSheet, View } from 'react-native';
import { counted, type LiveMatch } from '@/core/base';
import {
  formatRoomCode,
  myLatestResult,
  type PicksBoard,
  type PicksFailure,
  type PicksRoom,
  type PicksRound,
} from '@/core/picks';
import { MatchesTab } from '@/features/picks/matches/MatchesTab';
import type { SavePick } from '@/features/picks/matches/PickCard';
import { expiryLine, streakLine } from '@/features/picks/picks-copy';
import { StandingsTab } from '@/features/picks/standings/StandingsTab';
import { usePicksService } from '@/features/picks/usePicksService';
import { useShare } from '@/features/picks/useShare';
import { useNow } from '@/state';
import {
  Button,
  type Confirmation,
  fonts,
  radius,
  type Segment,
  Segmented,
  Skeleton,
  StateBlock,
  space,
  T,
  useToast,
} from '@/ui';
import { confirmations } from './confirmations';
import { useRoomBoard } from './useRoomBoard';
import { useRoomNews } from './useRoomNews';
import { WinBanner } from './WinBanner';

export type RoomTab = 'matchs' | 'classement';

const TABS: Segment<RoomTab>[] = [
  { id: 'matchs', label: 'Matchs' },
  { id: 'classement', label: 'Classement' },
];

type RoomProps = {
  room: PicksRoom;
  /**
   * Handed on to MatchesTab together with the board; undefined is allowed.
   */
  today: LiveMatch[] | undefined;
  focusId: string | null;
  tab: RoomTab;
  onTab(tab: RoomTab): void;
  /** The round won in this room, until its banner is closed. */
  win: PicksRound | undefined;
  onWin(round: PicksRound): void;
  onWinClose(): void;
  onInvite(): void;
  /**
   * The parent shows the confirmation; this component only builds it, for removing a player.
   */
  onConfirm(confirmation: Confirmation): void;
  onRoomLost(): void;
};

/** One room, for as long as it is selected: nothing read for it can show under another. */
export function Room({
  room,
  today,
  focusId,
  tab,
  onTab,
  win,
  onWin,
  onWinClose,
  onInvite,
  onConfirm,
  onRoomLost,
}: RoomProps) {
  const service = usePicksService();
  const toast = useToast();
  const now = useNow();
  const { shareLatestResult } = useShare(service);
  const { board, failure, refresh } = useRoomBoard(service, room.code);
  useRoomNews(service, room.code, { board, failure }, { onRoomLost, onWin });

  // Resolves to null once the pick is saved, or to the reason for the card to show. A refused pick
  // returns before the refresh, as the board hasn't changed.
  const save: SavePick = async ({ id, startsAt, home, away }, pick) => {
    const match = { id, startsAt, home: home.shortName, away: away.shortName };
    const outcome = await service.pick(match, pick.home, pick.away, pick.joker);
    if (!outcome.ok) return outcome.reason;
    // Awaited so that the save ends only after a reading begun since then is published. Without it
    // the card could finish while the board still holds the old pick.
    await refresh();
    return null;
  };
  // The banner can be on screen before the board is read, since `win` comes from the parent; a
  // press then does nothing.
  const share = () => void (board && shareLatestResult(board));

  // Board and failure are independent, which gives four cases. With a board, the tabs stay even
  // after a failed read, with a note that the state is an old one. Without one, a failure takes
  // the place of the skeleton.
  return (
    <View style={styles.room}>
      <RoomHead room={room} board={board} now={now} onInvite={onInvite} />
      {win && <WinBanner round={win} onShare={share} onClose={onWinClose} />}
      {board && <Segmented stretch label="Vue du salon" segments={TABS} value={tab} onChange={onTab} />}
      {board && tab === 'matchs' && (
        <MatchesTab board={board} today={today} now={now} focusId={focusId} onSave={save} />
      )}
      {board && tab === 'classement' && (
        <StandingsTab
          board={board}
          onShareResult={myLatestResult(board) ? share : undefined}
          onRemove={(player) => onConfirm(confirmations(service, toast).kick(room.code, player, refresh))}
        />
      )}
      {board && failure && (
        <T variant="smallMeta" muted>
          Mise à jour impossible : dernier état affiché.
        </T>
      )}
      {!board &&
        (failure ? (
          <RoomFailure failure={failure} onRetry={refresh} />
        ) : (
          <Skeleton width="100%" height={260} rounded={radius.lg} />
        ))}
    </View>
  );
}

function RoomHead({
  room,
  board,
  now,
  onInvite,
}: {
  room: PicksRoom;
  board?: PicksBoard;
  now: number;
  onInvite(): void;
}) {
  // The separator is part of this prefix, so until the board is read the line holds the expiry
  // alone, with no stray dot in front. The expiry needs only `room`.
  const players = board ? `${counted(board.room.players, 'joueur')} · ` : '';
  const streak = streakLine(board);
  return (
    <View style={styles.head}>
      <View style={styles.headLine}>
        <T style={styles.code}>{formatRoomCode(room.code)}</T>
        <Button small variant="light" icon="link" label="Inviter" onPress={onInvite} />
      </View>
      <T variant="meta" muted>
        {players + expiryLine(room.expiresAt, now)}
      </T>
      {streak && <T variant="meta">{streak}</T>}
    </View>
  );
}

function RoomFailure({ failure: { kind, reason }, onRetry }: { failure: PicksFailure; onRetry(): void }) {
  // useRoomNews already announces this case and calls onRoomLost, so a message here would only
  // flash before the room goes.
  if (kind === 'gone') return null;
  // No retry button in this case, unlike the one below.
  if (kind === 'unconfigured')
    return <StateBlock icon="info" title="Service Ivro à configurer" text={reason} />;
  // The wrapper keeps the press event from reaching onRetry as an argument.
  const retry = <Button variant="light" label="Réessayer" onPress={() => onRetry()} />;
  return <StateBlock icon="wifioff" title="Salon injoignable" text={reason} actions={retry} />;
}

const styles = StyleSheet.create({
  room: { gap: 20 },
  head: { gap: 2 },
  headLine: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s3 },
  code: { fontFamily: fonts.mono, fontSize: 26, lineHeight: 32, fontWeight: '700', letterSpacing: 3 },
});
