/*
 * Draws a small button whose spoken label adds the match, since the visible word is the same on
 * every card.
 */
import type { LiveMatch } from '@/core/base';
import { versus } from '@/features/matches/wording/labels';
import { Button } from '@/ui';

export function PickButton({ match, onPick }: { match: LiveMatch; onPick: () => void }) {
  return (
    <Button
      small
      onStage
      variant="ghost"
      label="Pronostiquer"
      accessibilityLabel={`Pronostiquer ${versus(match)}`}
      onPress={() => onPick()}
    />
  );
}
