/*
 * Shows the picks, with the room code of the link normalised and the match to focus; each is null
 * when the link doesn't give it.
 */
import { normalizeRoomCode } from '@/core/picks';
import { PicksScreen } from '@/features/picks';
import { useLinkParams } from '@/state';

export default function Pronostics() {
  const { salon, onTaken } = useLinkParams('salon');
  const { match = null } = useLinkParams('match');
  return (
    <PicksScreen
      linkedCode={salon === undefined ? null : normalizeRoomCode(salon)}
      onLinkTaken={onTaken}
      focusMatch={match}
    />
  );
}
