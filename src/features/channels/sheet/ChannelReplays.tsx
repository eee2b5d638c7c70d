/*
 * Lists the past programmes of a channel that can be replayed, grouped by day, and starts the
 * replay of the one pressed. The days come from the library and are read again when the date
 * changes. At first only the days that firstDays lets through are drawn, and a button reveals the
 * rest. The section is absent while there are no days, which includes the time before the first
 * read ends.
 */
import { Fragment, useState } from 'react';
import { StyleSheet } from 'react-native';
import { dayOf } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import type { Program } from '@/core/store';
import { useReplay } from '@/features/channels/useReplay';
import { useScreenData } from '@/state';
import { Button, hhmm, Icon, isActive, PressTarget, space, T } from '@/ui';
import { ProgramLine } from './ProgramLine';
import { Rows, SheetSection } from './SheetSection';
import { firstDays } from './sheet-copy';

/**
 * Counted in programmes, but the cut falls between days: with days of 6, 5 and 9, only the first
 * shows.
 */
const REPLAY_FIRST_PROGRAMMES = 10;

export function ChannelReplays({ channel, now }: { channel: DecoratedChannel; now: number }) {
  const { id, adult } = channel;
  const replay = useReplay();
  const { data: days = [] } = useScreenData(({ library }) => library.channelReplays(id), [id], {
    // "Hier" is another day after midnight.
    reloadOn: [dayOf(now)],
    keepWhenLocked: !adult,
  });
  // Nothing sets this back to false, so the list stays open for as long as the component is
  // mounted.
  const [showsAll, setShowsAll] = useState(false);
  // This return has to stay below the hooks, since React needs them called in the same order on
  // every render.
  if (days.length === 0) return null;
  const shown = showsAll ? days : firstDays(days, REPLAY_FIRST_PROGRAMMES);

  return (
    <SheetSection title="Replay" why="les programmes que votre fournisseur garde en archive">
      {shown.map(({ label, programs }) => (
        <Fragment key={label}>
          <T role="heading" variant="ui" muted style={styles.day}>
            {label}
          </T>
          <Rows>
            {programs.map((program) => (
              <ReplayRow
                key={program.start}
                program={program}
                adult={adult}
                onPlay={() => replay(channel, program)}
              />
            ))}
          </Rows>
        </Fragment>
      ))}
      {shown.length < days.length && (
        <Button
          variant="text"
          icon="down"
          label="Voir les jours précédents"
          style={styles.more}
          onPress={() => setShowsAll(true)}
        />
      )}
    </SheetSection>
  );
}

/**
 * The whole row is one button, named by title and hour for screen readers. The play icon is only a
 * sign, with no press handler of its own.
 */
function ReplayRow({ program, adult, onPlay }: { program: Program; adult: boolean; onPlay: () => void }) {
  return (
    <PressTarget
      role="button"
      aria-label={`Revoir ${program.title}, diffusé à ${hhmm(program.start)}`}
      onPress={() => onPlay()}
    >
      {(state) => (
        <ProgramLine
          program={program}
          adult={adult}
          descriptionLines={1}
          isActive={isActive(state)}
          trailing={<Icon name="play" size={16} />}
        />
      )}
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  day: { marginTop: space.s1 },
  more: { alignSelf: 'flex-start' },
});
