/*
 * Lets the player enter a score and a joker for one match and save them. useDraft holds the entry,
 * seeded from the saved pick, and the steppers and the joker button change only this draft. The
 * main button sends it through onSave, whose answer becomes the message in the footer. A success
 * isn't recorded here: the button reads as saved once the parent passes down a saved pick equal to
 * the draft.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LiveMatch } from '@/core/base';
import { lockLine, type MatchPick } from '@/core/picks';
import { MatchCard, SPORT_COLORS } from '@/features/matches';
import { scoreText } from '@/features/picks/picks-copy';
import { Button, haptic, semantic, space, T } from '@/ui';
import { ScoreStepper } from './ScoreStepper';

/** Resolves with null once the pick is saved, or with the reason why it isn't. */
export type SavePick = (match: LiveMatch, pick: MatchPick) => Promise<string | null>;

type PickCardProps = {
  match: LiveMatch;
  now: number;
  saved: MatchPick | undefined;
  /**
   * The names of the match that would lose the joker to this one, or null. It only feeds the
   * warning; the draft doesn't touch the other match.
   */
  jokerElsewhere: string | null;
  onSave: SavePick;
};

/**
 * The starting point when nothing is saved. It still counts as unsaved, since isStored requires a
 * saved pick, so a player can submit 0 – 0 without touching the steppers.
 */
const NO_PICK: MatchPick = { home: 0, away: 0, joker: false };

export function PickCard({ match, now, saved, jokerElsewhere, onSave }: PickCardProps) {
  const [pick, change] = useDraft(saved);
  const [isBusy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  // With 2 – 1 saved, a draft of 3 – 1 offers to modify the pick, and stepping back to 2 – 1
  // disables the button again.
  const isStored = saved !== undefined && isSamePick(pick, saved);
  const { home, away } = match;

  // Relies on onSave resolving with a reason when it fails, rather than rejecting: the controls
  // are released by the lines after the await.
  async function save(): Promise<void> {
    setBusy(true);
    setProblem(null);
    const answer = await onSave(match, pick);
    setBusy(false);
    setProblem(answer);
    haptic(answer ? 'warning' : 'success');
  }

  const idleLabel = isStored
    ? 'Pronostic enregistré'
    : saved
      ? 'Modifier mon pronostic'
      : 'Valider mon pronostic';
  const footer = (
    <>
      <View style={styles.steppers}>
        <ScoreStepper
          team={home.shortName}
          value={pick.home}
          disabled={isBusy}
          onChange={(score) => change({ home: score })}
        />
        <ScoreStepper
          team={away.shortName}
          value={pick.away}
          disabled={isBusy}
          onChange={(score) => change({ away: score })}
        />
      </View>
      <Button
        small
        icon="star"
        variant={pick.joker ? 'primary' : 'line'}
        label={pick.joker ? 'Joker ×2 activé' : 'Jouer mon joker ×2'}
        aria-label={
          pick.joker
            ? 'Joker double activé sur ce match, toucher pour le retirer'
            : 'Jouer mon joker : les points de ce match comptent double'
        }
        disabled={isBusy}
        onPress={() => change({ joker: !pick.joker })}
      />
      {pick.joker && jokerElsewhere && (
        <T variant="smallMeta" color={semantic.warn} style={styles.note}>
          {`Le joker quitte ${jokerElsewhere} : un seul par jour.`}
        </T>
      )}
      <Button
        variant={isStored ? 'ghost' : 'primary'}
        icon={isStored ? 'check' : undefined}
        label={isBusy ? 'Enregistrement…' : idleLabel}
        aria-label={`Pronostic ${home.shortName} ${scoreText(pick.home, pick.away)} ${away.shortName}`}
        disabled={isBusy || isStored}
        onPress={() => void save()}
      />
      <T
        variant="smallMeta"
        role={problem ? 'alert' : undefined}
        color={problem ? semantic.warn : SPORT_COLORS.dimInk}
        style={styles.note}
      >
        {problem ?? lockLine(match.startsAt, now)}
      </T>
    </>
  );

  return (
    <MatchCard
      fill
      closeUp
      match={match}
      now={now}
      size="compact"
      showPredictions={false}
      riskNotice={false}
      footer={footer}
    />
  );
}

/**
 * The pick being entered. It survives a poll that returns the same saved pick, and is replaced by a new one.
 */
function useDraft(saved: MatchPick | undefined): [MatchPick, (change: Partial<MatchPick>) => void] {
  // base is the saved pick that the draft was started from. It is kept beside the draft to tell a
  // repeated answer from a new one.
  const [{ base, pick }, setDraft] = useState({ base: saved, pick: saved ?? NO_PICK });
  // Compared by value, since a poll may bring an equal pick in a new object. With a base of 1 – 0
  // and a draft of 2 – 0, a saved 1 – 0 keeps the draft and a saved 3 – 0 replaces it. Setting
  // state during the render makes React redraw at once, and it stops there because base then
  // equals saved.
  if (saved && !(base && isSamePick(base, saved))) setDraft({ base: saved, pick: saved });
  return [pick, (change) => setDraft({ base, pick: { ...pick, ...change } })];
}

/**
 * Has to compare each field that the player can edit: a change to a field left out would look
 * already saved, and the button would stay disabled.
 */
function isSamePick(a: MatchPick, b: MatchPick): boolean {
  return a.home === b.home && a.away === b.away && a.joker === b.joker;
}

const styles = StyleSheet.create({
  steppers: { flexDirection: 'row', gap: 24, marginBottom: space.s1 },
  note: { textAlign: 'center' },
});
