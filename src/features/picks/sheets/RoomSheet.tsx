/*
 * Holds the form for creating a room or joining one, with the code typed, scanned or brought by a
 * link. The parent opens it by setting `mode` and closes it with null, while the form keeps its
 * own copy of the mode. Each opening starts from a blank form with its own symbol, by which a late
 * answer from the service is matched to the form that asked. A success goes to the parent through
 * onDone; a refusal stays in the sheet as an error.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  formatRoomCode,
  type JoinedRoom,
  MAX_NICKNAME_CHARS,
  normalizeRoomCode,
  type PicksService,
  parseInviteUrl,
  parseRoomUrl,
} from '@/core/picks';
import { hasCameraScanner, QrScanner } from '@/features/qr';
import { AlertText, Button, Field, Sheet, semantic, space, useIsLow } from '@/ui';

export type RoomSheetMode = 'create' | 'join';

type RoomSheetProps = {
  /**
   * Null means closed.
   */
  mode: RoomSheetMode | null;
  service: PicksService;
  /**
   * A code brought by a link, if there is one; it fills the field and skips the camera.
   */
  initialCode: string | null;
  initialNickname: string;
  onClose(): void;
  onDone(room: JoinedRoom, mode: RoomSheetMode): void;
};

type Form = {
  /** Tells one opening of the sheet from the next. */
  opening: symbol;
  /**
   * Copied from the prop, so the texts stay the same while the sheet closes and the prop is
   * already null.
   */
  mode: RoomSheetMode;
  nickname: string;
  code: string;
  isScanning: boolean;
  isBusy: boolean;
  error: string | null;
};

const TEXTS = {
  join: {
    title: 'Rejoindre un salon',
    sub: 'Scannez le QR code d’un ami ou saisissez le code de son salon.',
    action: 'Rejoindre',
  },
  create: {
    title: 'Créer un salon',
    sub: 'Un salon réunit vos amis pour 30 jours. Jeu gratuit : rien n’est jamais en jeu.',
    action: 'Créer le salon',
  },
};

/**
 * A formatted code such as K7Q-M2X takes seven, which leaves room for one more character.
 */
const MAX_CODE_CHARS = 8;

export function RoomSheet({ mode, service, initialCode, initialNickname, onClose, onDone }: RoomSheetProps) {
  // While the sheet is closed, "create" only fills the gap; the first opening replaces this form.
  const [form, setForm] = useState(() => blankForm(mode ?? 'create', initialCode, initialNickname));
  const [opening, setOpening] = useState({ mode, initialCode });
  // Setting state during render makes React render again at once, so an opened sheet never shows
  // the previous form. `opening` has to be updated in the same branch, or the condition would stay
  // true and the renders would loop. A new initialCode also resets an open form; a new nickname
  // alone doesn't, so typing isn't lost.
  if (opening.mode !== mode || opening.initialCode !== initialCode) {
    setOpening({ mode, initialCode });
    if (mode) setForm(blankForm(mode, initialCode, initialNickname));
  }

  // Merges into the latest form, not the one of this render, so two changes in a row don't undo
  // each other.
  const change = (patch: Partial<Form>) => setForm((current) => ({ ...current, ...patch }));
  const { nickname, code, isScanning, isBusy, error } = form;
  const isLow = useIsLow();
  const isJoining = form.mode === 'join';
  // A nickname of spaces counts as empty. The code matters only when joining, and has to be one
  // that normalizeRoomCode accepts.
  const canSubmit = !isBusy && nickname.trim() !== '' && (!isJoining || normalizeRoomCode(code) !== null);
  const { title, sub, action } = TEXTS[form.mode];

  async function submit(): Promise<void> {
    // The keyboard's submit key also leads here and knows nothing of the disabled button; this
    // also stops a second request while one is under way.
    if (!canSubmit) return;
    change({ isBusy: true, error: null });
    // `form` is the one from the render in which submit was called, so its `opening` and `mode`
    // still describe this request after the wait.
    const outcome = await (isJoining ? service.joinRoom(code, nickname) : service.createRoom(nickname));
    // The sheet may have been closed meanwhile, and opened again on another form.
    setForm((current) =>
      current.opening === form.opening
        ? { ...current, isBusy: false, error: outcome.ok ? null : outcome.reason }
        : current,
    );
    // Outside the check above: the room has been created or joined even if the sheet has since
    // closed, so the parent must hear of it, with the mode of the request.
    if (outcome.ok) onDone(outcome.room, form.mode);
  }

  // A scan only fills the code and leaves the camera; the user still has to submit, as a nickname
  // is needed too. The scanner accepts a room link first, then an invitation link.
  return (
    <Sheet
      visible={mode !== null}
      title={title}
      sub={sub}
      onClose={onClose}
      actions={
        <>
          <Button variant="line" label="Annuler" disabled={isBusy} onPress={onClose} />
          <Button
            label={isBusy ? 'Un instant…' : action}
            disabled={!canSubmit}
            onPress={() => void submit()}
          />
        </>
      }
    >
      {error && <AlertText text={error} color={semantic.live} style={styles.spaced} />}
      {isJoining && isScanning && (
        <QrScanner
          explanation="Ivro utilise l’appareil photo seulement pour lire le QR code du salon d’un ami ; aucune image n’est gardée."
          label="Appareil photo : visez le QR code du salon"
          parse={(text) => parseRoomUrl(text) ?? parseInviteUrl(text)}
          onCode={(read) => change({ code: formatRoomCode(read), isScanning: false })}
          onManual={() => change({ isScanning: false })}
        />
      )}
      <View style={isLow && styles.sideBySide}>
        {isJoining && !isScanning && (
          <View style={isLow && styles.half}>
            <Field
              label="Code du salon"
              placeholder="K7Q-M2X"
              hint="6 caractères, sans 0, O, 1, I ni L."
              autoCapitalize="characters"
              maxLength={MAX_CODE_CHARS}
              value={code}
              onChangeText={(typed) => change({ code: typed })}
            />
            {hasCameraScanner && (
              <Button
                small
                variant="line"
                icon="link"
                label="Scanner un QR code"
                style={styles.spaced}
                onPress={() => change({ isScanning: true })}
              />
            )}
          </View>
        )}
        <View style={isLow && styles.half}>
          <Field
            label="Ton pseudo"
            placeholder="Léa la fusée"
            hint="C’est ce que verront tes amis. Pas de nom, pas de compte."
            autoCapitalize="words"
            maxLength={MAX_NICKNAME_CHARS}
            value={nickname}
            onChangeText={(typed) => change({ nickname: typed })}
            onSubmitEditing={() => void submit()}
          />
        </View>
      </View>
    </Sheet>
  );
}

/** Joining opens on the camera, unless a link has brought the code. */
function blankForm(mode: RoomSheetMode, code: string | null, nickname: string): Form {
  // Without a camera scanner the form opens on the code field instead.
  const isScanning = mode === 'join' && hasCameraScanner && !code;
  // Symbol() gives a new value on each call, even for the same mode, so no two openings compare
  // equal.
  return {
    opening: Symbol(mode),
    mode,
    nickname,
    code: code ? formatRoomCode(code) : '',
    isScanning,
    isBusy: false,
    error: null,
  };
}

const styles = StyleSheet.create({
  spaced: { marginBottom: space.s3 },
  sideBySide: { flexDirection: 'row', gap: space.s4 },
  half: { flex: 1 },
});
