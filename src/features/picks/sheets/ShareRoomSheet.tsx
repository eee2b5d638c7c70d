/*
 * Shows a room's code as a QR code and as text, and sends an invitation through the share
 * function. The parent opens it with a code and closes it with null.
 */
import { StyleSheet } from 'react-native';
import { buildRoomUrl, formatRoomCode } from '@/core/picks';
import { inviteMessage } from '@/features/picks/picks-copy';
import { usePicksService } from '@/features/picks/usePicksService';
import { useShare } from '@/features/picks/useShare';
import { QrInvitation } from '@/features/qr';
import { Button, fonts, Sheet, T, useLastKnown } from '@/ui';

export function ShareRoomSheet({ code: asked, onClose }: { code: string | null; onClose(): void }) {
  const service = usePicksService();
  const { shareText } = useShare(service);
  // The code stays while the sheet slides away.
  const code = useLastKnown(asked);
  // Nothing to show until a first code is given. It has to stay below the hooks, which must run on
  // each render.
  if (!code) return null;

  // The link is asked for only on a press, so opening the sheet doesn't call the service for it.
  const invite = async () => shareText(inviteMessage(code, await service.inviteLink(code)));

  // Visibility follows `asked`, not the kept code, or the sheet would never close. For a screen
  // reader the code is spelled out: K7QM2X becomes "K 7 Q M 2 X".
  return (
    <Sheet
      visible={asked !== null}
      title="Inviter des amis"
      sub="Ils scannent le QR code (Pronostics › Rejoindre) ou saisissent le code."
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Fermer" onPress={onClose} />
          <Button icon="link" label="Envoyer l’invitation" onPress={() => void invite()} />
        </>
      }
    >
      <QrInvitation text={buildRoomUrl(code)} label="QR code du salon">
        <T selectable aria-label={`Code du salon ${[...code].join(' ')}`} style={styles.code}>
          {formatRoomCode(code)}
        </T>
      </QrInvitation>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  code: {
    fontFamily: fonts.mono,
    fontSize: 32,
    lineHeight: 40,
    fontWeight: '700',
    letterSpacing: 4,
    textAlign: 'center',
  },
});
