/*
 * Offers a folded block that explains how each version of a channel was read, grouped and scored.
 * Opening it triggers the read, and the resulting text comes from explanationLines. The lines can
 * be selected, so that they can be copied.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ExplainedVariant } from '@/core/library';
import { useScreenData } from '@/state';
import { Button, colors, radius, space, T, useScreenLayout } from '@/ui';
import { explanationLines } from './sheet-copy';

export function TechnicalDetails({ channelId }: { channelId: string }) {
  const { pad } = useScreenLayout();
  const [isOpen, setOpen] = useState(false);
  // The hook has to run on every render, so the closed case is settled inside the reader, which
  // returns an empty list without asking the library. With isOpen among the keys, opening the
  // block starts the real read.
  const explained = useScreenData(
    async ({ library }) => (isOpen ? library.explainChannel(channelId) : []),
    [channelId, isOpen],
    { keepWhenLocked: true },
  ).data;

  return (
    <View style={[styles.details, { paddingHorizontal: pad }]}>
      <Button
        variant="text"
        icon="info"
        label={isOpen ? 'Masquer les détails techniques' : 'Détails techniques'}
        aria-expanded={isOpen}
        style={styles.toggle}
        onPress={() => setOpen(!isOpen)}
      />
      {isOpen && explained && <Explain items={explained} />}
    </View>
  );
}

/**
 * Each group is joined into a single text, which lets one selection span several lines. An empty
 * list draws nothing.
 */
function Explain({ items }: { items: readonly ExplainedVariant[] }) {
  return items.map((item) => {
    const { facts, reasons } = explanationLines(item);
    return (
      <View key={item.variant.id} testID="explanation" style={styles.block}>
        <T selectable variant="mono" style={styles.lines}>
          {facts.join('\n')}
        </T>
        <T selectable variant="mono" muted style={styles.lines}>
          {reasons.join('\n')}
        </T>
      </View>
    );
  });
}

const styles = StyleSheet.create({
  details: { gap: 10, marginTop: 24 },
  toggle: { alignSelf: 'flex-start' },
  block: {
    gap: space.s2,
    padding: 14,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  lines: { lineHeight: 18 },
});
