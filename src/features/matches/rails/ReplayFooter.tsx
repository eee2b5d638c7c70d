import type { ReplayMatch } from '@/core/library';
import { useReplay } from '@/features/channels';
import { Button } from '@/ui';

/** Starts a match from its kick-off, in the archive of its best channel. */
export function ReplayFooter({ replay }: { replay: ReplayMatch }) {
  const startReplay = useReplay();
  const [best] = replay.airings;
  if (!best) return null;

  return (
    <Button
      small
      onStage
      icon="play"
      label="Revoir le match"
      accessibilityLabel={`Revoir ${replay.title} depuis le coup d’envoi sur ${best.channel.name}`}
      onPress={() => startReplay(best.channel, best.program)}
    />
  );
}
