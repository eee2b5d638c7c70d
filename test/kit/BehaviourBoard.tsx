/*
 * Shows parts of the UI kit whose behaviour depends on timing or on a change of props: async
 * loads, ambient colour claims, a reused logo and rails whose content changes. Each section keeps
 * its own small state and gives buttons or a field to move it one step at a time. Test ids and
 * labels let the outcome be read from outside.
 */
import { Suspense, startTransition, use, useState } from 'react';
import { View } from 'react-native';
import {
  ambientKey,
  Button,
  ChannelLogo,
  Chip,
  Field,
  PagedRail,
  PageHead,
  type Rgb,
  Screen,
  T,
  useAmbient,
  useAmbientColours,
  useAsync,
} from '@/ui';
import { Specimen, Wrap } from './Specimen';
import { picture } from './samples';

/**
 * One pending load, with the two functions that settle its promise. Calling either again has no
 * effect, as a promise settles once.
 */
type Run = { id: number; answer: () => void; fail: () => void };

/** What the kit does over time, stepped through by hand. */
export function BehaviourBoard() {
  return (
    <Screen>
      <PageHead title="Comportements" />
      <Loading />
      <Claims />
      <RecycledLogo />
      <ShrinkingRail />
      <AbandonedRail />
      <ChangingRail />
    </Screen>
  );
}

/**
 * Each load stays open until a button settles it, so loads can be answered in any order, a later
 * one before an earlier one. The text starts as "rien, en cours" while the first is pending.
 */
function Loading() {
  const [runs, setRuns] = useState<Run[]>([]);
  const { data, error, loading, reload } = useAsync(
    () =>
      new Promise<number>((resolve, reject) => {
        // The number is worked out inside the updater, from the latest list, so two loads started
        // close together still get different ids. The first is 1.
        setRuns((earlier) => {
          const id = earlier.length + 1;
          return [
            ...earlier,
            { id, answer: () => resolve(id), fail: () => reject(new Error(`échec ${id}`)) },
          ];
        });
      }),
    [],
  );
  return (
    <Specimen title="Chargements">
      <T variant="mono" testID="loaded">
        {[data ?? 'rien', error?.message, loading && 'en cours'].filter(Boolean).join(', ')}
      </T>
      <Wrap>
        <Button small label="Recharger" onPress={reload} />
      </Wrap>
      {runs.map(({ id, answer, fail }) => (
        <Wrap key={id}>
          <Button small variant="ghost" label={`Répondre ${id}`} onPress={answer} />
          <Button small variant="danger" label={`Échouer ${id}`} onPress={fail} />
        </Wrap>
      ))}
    </Specimen>
  );
}

/**
 * The line reads the ambient colours in force, while the chips below make and withdraw claims on
 * them. Both chips can claim at once, which shows how two claims are settled.
 */
function Claims() {
  return (
    <Specimen title="Ambiance">
      <T variant="mono" testID="ambient">
        {ambientKey(useAmbientColours())}
      </T>
      <Wrap>
        <ClaimChip label="Grenat" colour={{ r: 128, g: 34, b: 52 }} />
        <ClaimChip label="Forêt" colour={{ r: 34, g: 96, b: 70 }} />
      </Wrap>
    </Specimen>
  );
}

function ClaimChip({ label, colour }: { label: string; colour: Rgb }) {
  const [isClaiming, setClaiming] = useState(false);
  // Passing null withdraws the claim; the hook itself is called on each render, as React requires.
  useAmbient(isClaiming ? [colour] : null);
  return <Chip label={label} selected={isClaiming} onPress={() => setClaiming(!isClaiming)} />;
}

/**
 * Starts with an address that can't be loaded, then gives the same component instance a working
 * one. With no key to force a new instance, a failure remembered from the first address would
 * show. The new picture is 112 by 84, twice the displayed 56 by 42.
 */
function RecycledLogo() {
  const [logoUrl, setLogoUrl] = useState('/unreachable.svg');
  return (
    <Specimen title="Logo recyclé">
      <Wrap>
        <View testID="logo">
          <ChannelLogo name="Rivage" logoUrl={logoUrl} width={56} height={42} base={16} />
        </View>
        <Button
          small
          variant="ghost"
          label="Chaîne suivante"
          onPress={() => setLogoUrl(picture('logo', 112, 84))}
        />
      </Wrap>
    </Specimen>
  );
}

/**
 * Pressing a card drops the first one in the list, whichever was pressed. Two presses empty the
 * rail.
 */
function ShrinkingRail() {
  const [names, setNames] = useState(['Premier', 'Second']);
  return (
    <Specimen title="Rail qui raccourcit">
      <PagedRail
        label="Rail qui raccourcit"
        data={names}
        keyExtractor={(name) => name}
        itemWidth={120}
        gap={8}
        renderItem={({ item }) => <Button small label={item} onPress={() => setNames(names.slice(1))} />}
      />
    </Specimen>
  );
}

/** Its cards come, go and change places, the highest among them. */
function ChangingRail() {
  // The heights double as keys, so a card keeps its identity when its number moves: going from "60
  // 70" to "70 60" swaps the two cards. Equal numbers would give equal keys.
  const [heights, setHeights] = useState([60, 70]);
  // Typing changes only this text; submitting turns it into cards. Numbers are separated by single
  // spaces, since an empty piece becomes a card of height 0.
  const [text, setText] = useState('');
  return (
    <Specimen title="Rail changeant">
      <PagedRail
        label="Rail changeant"
        data={heights}
        keyExtractor={String}
        itemWidth={40}
        gap={8}
        renderItem={({ item }) => (
          <View testID="card" style={{ flexGrow: 1 }}>
            <View style={{ height: item }} />
          </View>
        )}
      />
      <Field
        label="Hauteurs"
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => setHeights(text.split(' ').map(Number))}
      />
    </Specimen>
  );
}

/**
 * Made once, outside the components: use needs the same promise on each attempt to render.
 */
const NEVER = new Promise<never>(() => {});
const NAMED = ['Un', 'Deux', 'Trois', 'Quatre'].map((name) => ({ name }));
/**
 * Both lists are constants, so the data prop changes identity only when the length changes, and
 * the first card is the same object in both.
 */
const FIRST_NAMED = NAMED.slice(0, 1);

/** Its longer version waits for something that never comes, so React renders it without ever showing it. */
function AbandonedRail() {
  // Set inside a transition, so React keeps the short rail on screen while the long one is
  // suspended. An urgent change of the top padding, 4 more at each press, then renders the short
  // rail again, after the long version was tried and dropped.
  const [isLong, setLong] = useState(false);
  const [padTop, setPadTop] = useState(0);
  return (
    <Specimen title="Rail abandonné">
      <Suspense>
        <PagedRail
          label="Rail abandonné"
          data={isLong ? NAMED : FIRST_NAMED}
          keyExtractor={({ name }) => name}
          itemWidth={80}
          gap={8}
          padTop={padTop}
          renderItem={({ item }) => <T>{item.name}</T>}
        />
        {isLong && <Waiting />}
      </Suspense>
      <Wrap>
        <Button small label="Allonger" onPress={() => startTransition(() => setLong(true))} />
        <Button small label="Descendre" onPress={() => setPadTop(padTop + 4)} />
      </Wrap>
    </Specimen>
  );
}

/**
 * Suspends at each attempt and so never returns anything to show.
 */
function Waiting() {
  return use(NEVER);
}
