/*
 * Lists what is on air and coming up on a channel, from the guide held by the library. The
 * schedule is read again each hour, and the clock trims it on every render in between.
 */
import { HOUR_MS } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import { useScreenData } from '@/state';
import { T } from '@/ui';
import { ProgramLine } from './ProgramLine';
import { Rows, SheetSection } from './SheetSection';

const SCHEDULE_ROWS = 8;

export function ChannelSchedule({ channel: { id, adult }, now }: { channel: DecoratedChannel; now: number }) {
  const { data: schedule } = useScreenData(({ library }) => library.schedule(id), [id], {
    // Only the next hours are read, and the page may stay open longer.
    reloadOn: [Math.floor(now / HOUR_MS)],
    keepWhenLocked: !adult,
  });
  // Filtering before the cut lets later programmes fill the places of ended ones. One that ends
  // exactly now is dropped. While loading this is undefined, so neither the rows nor the empty
  // message show.
  const coming = schedule?.filter(({ end }) => end > now).slice(0, SCHEDULE_ROWS);

  return (
    <SheetSection title="Au programme">
      {coming?.length === 0 && (
        <T variant="meta" muted>
          Le guide TV ne donne pas de programme pour cette chaîne.
        </T>
      )}
      {coming && coming.length > 0 && (
        <Rows>
          {coming.map((program) => (
            <ProgramLine
              key={program.start}
              program={program}
              adult={adult}
              descriptionLines={2}
              isOnAir={program.start <= now}
            />
          ))}
        </Rows>
      )}
    </SheetSection>
  );
}
