/*
 * Runs the mood flow in one sheet: the grid while no mood is set, the results once one is. Going
 * back clears the mood, and choosing a pick closes the sheet before it plays or opens anything.
 */
import { useState } from 'react';
import type { Mood, MoodPick } from '@/core/cloud';
import { openVod } from '@/features/posters';
import { useApp } from '@/state';
import { Button, Sheet } from '@/ui';
import { MoodGrid } from './MoodGrid';
import { moodAction, moodSheetCopy } from './mood-copy';
import { Results } from './Results';

export function MoodSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { services, playVod, playChannel } = useApp();
  const [mood, setMood] = useState<Mood | null>(null);
  const backToGrid = () => setMood(null);

  // Cleared on opening rather than on closing: the sheet keeps its picks while it slides away.
  const [wasVisible, setWasVisible] = useState(visible);
  // Setting state during render makes React render again before showing the result, so a reopened
  // sheet doesn't flash the old picks. The comparison stops the loop.
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) backToGrid();
  }

  function choose(pick: MoodPick, wantsDetails: boolean): void {
    // The picks stay on screen while the sheet slides away, so a second tap then must not start
    // another one.
    if (!visible) return;
    onClose();
    const { poster, channel } = pick;
    // Details win over playback for a pick with a poster. A pick with neither poster nor channel
    // just closes the sheet.
    if (poster && (wantsDetails || moodAction(pick) === 'open-series')) openVod(poster);
    else if (poster && pick.kind === 'movie') void playVod(services.vod.movieRequest(poster.id));
    else if (channel) void playChannel(channel);
  }

  return (
    <Sheet
      {...moodSheetCopy(mood)}
      visible={visible}
      onClose={onClose}
      actions={
        <>
          {mood && <Button variant="text" icon="left" label="Changer d’ambiance" onPress={backToGrid} />}
          <Button variant="line" label="Fermer" onPress={onClose} />
        </>
      }
    >
      {mood ? <Results mood={mood} onChoose={choose} onChange={backToGrid} /> : <MoodGrid onPick={setMood} />}
    </Sheet>
  );
}
