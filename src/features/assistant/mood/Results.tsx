/*
 * Loads the picks for one mood and shows the wait, a failure with a retry, an empty notice or the
 * cards. Each card reports its pick upwards with a flag that says whether details were asked for
 * instead of the main action.
 */
import { StyleSheet, View } from 'react-native';
import type { Mood, MoodPick } from '@/core/cloud';
import { BusyLine } from '@/features/assistant/BusyLine';
import { useScreenData } from '@/state';
import { Button, EnterItem, space, T } from '@/ui';
import { MoodPickCard } from './MoodPickCard';
import { emptyCopy, sourceNote } from './mood-copy';

type ResultsProps = {
  mood: Mood;
  onChoose: (pick: MoodPick, wantsDetails: boolean) => void;
  onChange: () => void;
};

export function Results({ mood, onChoose, onChange }: ResultsProps) {
  // The mood's id is the dependency, so another mood asks for new suggestions.
  const { data, loading, error, reload } = useScreenData(
    (services) => services.mood.suggest(mood.id),
    [mood.id],
  );

  // Loading and error count only without data, so a reload keeps the current picks on screen even
  // if it fails.
  if (!data && loading) return <BusyLine text="Ivro cherche pour ce soir…" />;
  if (!data && error) {
    return (
      <View style={styles.notice}>
        <T muted>Les idées n’ont pas pu être composées.</T>
        <Button small variant="line" label="Réessayer" onPress={reload} />
      </View>
    );
  }
  // Catches an empty list, and also data that is absent with neither loading nor error.
  if (!data?.picks.length) {
    const { title, text } = emptyCopy(mood);
    return (
      <View style={styles.notice}>
        <T variant="ui">{title}</T>
        <T muted>{text}</T>
        <Button small variant="line" label="Autre ambiance" onPress={onChange} />
      </View>
    );
  }
  // Only movies get a details action: pressing a series already opens its page, and a channel has
  // none here.
  return (
    <View style={styles.picks}>
      {data.picks.map((pick, index) => (
        <EnterItem key={pick.key} index={index} go played={false}>
          <MoodPickCard
            pick={pick}
            onChoose={() => onChoose(pick, false)}
            onDetails={pick.kind === 'movie' ? () => onChoose(pick, true) : undefined}
          />
        </EnterItem>
      ))}
      <T variant="smallMeta" muted>
        {sourceNote(data.source)}
      </T>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'flex-start', gap: space.s3 },
  picks: { gap: 10 },
});
