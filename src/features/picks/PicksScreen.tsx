/*
 * Puts the predictions page together and owns the state that its parts share. useRooms gives the
 * rooms and the selected one; an empty list shows the intro, a selected room shows the chips and
 * its Room. The buttons and an invitation link both set mode, which opens RoomSheet, and a room
 * obtained there comes back through finishEntering. The sheets and the confetti sit beside Screen,
 * each driven by a state value that its own closing callback resets.
 */
import { type ComponentRef, useEffect, useEffectEvent, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { formatRoomCode, type JoinedRoom, type PicksRound } from '@/core/picks';
import { HeadActions } from '@/features/inbox';
import { useBoard } from '@/features/matches';
import { useApp } from '@/state';
import {
  Button,
  Chip,
  ChipRow,
  type Confirmation,
  ConfirmSheet,
  PageHead,
  Screen,
  space,
  T,
  useScreenLayout,
  useToast,
} from '@/ui';
import { Confetti } from './Confetti';
import { PicksIntro } from './PicksIntro';
import { confirmations } from './room/confirmations';
import { Room, type RoomTab } from './room/Room';
import { RoomSheet, type RoomSheetMode } from './sheets/RoomSheet';
import { ShareRoomSheet } from './sheets/ShareRoomSheet';
import { usePicksService } from './usePicksService';
import { useRooms } from './useRooms';

const BOARD_MATCHES = 150;
const BOARD_DAYS = 7;

type PicksScreenProps = {
  /** The room that a link invites to. It is cleared once taken, so that the same link works again. */
  linkedCode: string | null;
  onLinkTaken(): void;
  focusMatch: string | null;
};

export function PicksScreen({ linkedCode, onLinkTaken, focusMatch }: PicksScreenProps) {
  const { prefs } = useApp();
  const service = usePicksService();
  const toast = useToast();
  const { pad } = useScreenLayout();
  // The intro waits for an empty list. While rooms is still missing, rooms?.length is undefined,
  // so a player who does have rooms isn't shown the intro in the meantime.
  const { rooms, selected, nickname, select, enter, reload } = useRooms(service);
  const today = useBoard(BOARD_MATCHES, BOARD_DAYS);
  // Held only so that finishEntering can scroll the page back to its top.
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  // The tab lives here rather than in Room, which is keyed by its code and so mounted afresh at
  // each switch. That way the tab stays the same when the player looks at another room.
  const [tab, setTab] = useState<RoomTab>('matchs');
  const [mode, setMode] = useState<RoomSheetMode | null>(null);
  // The code whose share sheet is open, set after a room is created or when the room asks for an
  // invitation. Null closes the sheet.
  const [inviteCode, setInviteCode] = useState<string | null>(null);
  // By room. Each is announced only once, so a look at another room mustn't lose it.
  const [wins, setWins] = useState<ReadonlyMap<string, PicksRound>>(new Map());
  const [hasConfetti, setConfetti] = useState(false);
  // The setter doubles as the confirm function: a Confirmation opens the sheet, null closes it.
  const [confirmation, confirm] = useState<Confirmation | null>(null);

  // A copy of the link's code, since onLinkTaken clears linkedCode while the sheet still needs it.
  const [initialCode, setInitialCode] = useState<string | null>(null);
  // The last nickname is read with the rooms, and mustn't land in a field that is being typed in. The first run
  // covers the page, and follows the link once it is over.
  const invitation = rooms && prefs.onboardingCompleted ? linkedCode : null;
  // An effect event sees the latest onLinkTaken without making it a dependency, so a new callback
  // from the parent doesn't run the effect again.
  const follow = useEffectEvent((code: string) => {
    setInitialCode(code);
    setMode('join');
    onLinkTaken();
  });
  // Runs when the invitation changes. With a link waiting and no rooms yet, the invitation is null
  // and nothing happens; once the rooms are there it becomes the code, and the sheet opens.
  // Clearing the link turns it back to null, which is what lets the same code count as a change
  // later.
  useEffect(() => {
    if (invitation) follow(invitation);
  }, [invitation]);

  // Called by RoomSheet with the room and the way it was entered. Creating a room goes straight on
  // to the share sheet with the new code, while joining one ends with the toast.
  function finishEntering(room: JoinedRoom, how: RoomSheetMode): void {
    setMode(null);
    enter(room);
    setTab('matchs');
    // The room's head, rather than where the button that opened the sheet was.
    page.current?.scrollTo({ y: 0, animated: false });
    toast(how === 'create' ? 'Salon créé' : 'Salon rejoint');
    if (how === 'create') setInviteCode(room.code);
  }

  return (
    <>
      <Screen ref={page}>
        <PageHead title="Pronostics" sub="Jeu gratuit entre amis · rien en jeu" actions={<HeadActions />} />
        {selected && (
          <ChipRow pad={pad}>
            {rooms?.map(({ code }) => (
              <Chip
                key={code}
                icon="user"
                label={`Salon ${formatRoomCode(code)}`}
                selected={code === selected.code}
                onPress={() => select(code)}
              />
            ))}
            <Chip icon="plus" label="Créer" selected={false} onPress={() => setMode('create')} />
            <Chip icon="link" label="Rejoindre" selected={false} onPress={() => setMode('join')} />
          </ChipRow>
        )}
        <View style={[styles.body, { paddingHorizontal: pad }]}>
          {rooms?.length === 0 && (
            <PicksIntro onCreate={() => setMode('create')} onJoin={() => setMode('join')} />
          )}
          {selected && (
            <>
              <Room
                key={selected.code}
                room={selected}
                today={today}
                focusId={focusMatch}
                tab={tab}
                onTab={setTab}
                win={wins.get(selected.code)}
                onWin={(round) => {
                  // Copied into a new Map, because React ignores a state update that returns the
                  // same object. The updater form starts from the latest map, so the wins of other
                  // rooms are kept.
                  setWins((current) => new Map(current).set(selected.code, round));
                  setConfetti(true);
                }}
                onWinClose={() =>
                  setWins((current) => new Map([...current].filter(([code]) => code !== selected.code)))
                }
                onInvite={() => setInviteCode(selected.code)}
                onConfirm={confirm}
                onRoomLost={reload}
              />
              <View style={styles.exits}>
                <Button
                  variant="text"
                  label="Quitter ce salon"
                  onPress={() => confirm(confirmations(service, toast).leave(selected.code, reload))}
                />
                <Button
                  variant="text"
                  label="Supprimer mes données de jeu"
                  onPress={() => confirm(confirmations(service, toast).forget(reload))}
                />
              </View>
            </>
          )}
          <T variant="smallMeta" muted style={styles.footnote}>
            Jeu gratuit, sans argent ni mise. Coups d’envoi et scores finaux fournis par ESPN, prolongation
            comprise, tirs au but exclus. Les salons expirent au bout de 30 jours.
          </T>
        </View>
      </Screen>
      {hasConfetti && <Confetti onDone={() => setConfetti(false)} />}
      <RoomSheet
        mode={mode}
        service={service}
        initialCode={initialCode}
        initialNickname={nickname}
        onClose={() => setMode(null)}
        onDone={finishEntering}
      />
      <ConfirmSheet confirmation={confirmation} onClose={() => confirm(null)} />
      <ShareRoomSheet code={inviteCode} onClose={() => setInviteCode(null)} />
    </>
  );
}

const styles = StyleSheet.create({
  body: { gap: 24, marginTop: space.s3 },
  exits: { alignItems: 'center', gap: 20 },
  footnote: { alignSelf: 'center', maxWidth: 520, lineHeight: 18, textAlign: 'center' },
});
