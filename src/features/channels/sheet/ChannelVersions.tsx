/*
 * Lists the versions of a channel and lets the viewer impose one or return to the automatic
 * choice. Both actions go through prefer, which stores the choice in the library, confirms it and
 * asks for a refresh. The rows are drawn from the variants prop, so a new choice shows once the
 * parent passes a reloaded list. The order of that list matters, because the first row is the
 * recommended one.
 */
import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel, RankedVariant } from '@/core/library';
import type { Variant } from '@/core/store';
import { variantTitle } from '@/features/channels/variant-title';
import { useApp, useLogger, useScreenData } from '@/state';
import { Button, colors, radius, space, T, useScreenLayout, useToast } from '@/ui';
import { Rows, SheetSection } from './SheetSection';
import { trackRecord } from './sheet-copy';

const HOW_VERSIONS_PLAY = 'Ivro lit automatiquement la plus fiable. Vous pouvez en imposer une.';

type ChannelVersionsProps = { channel: DecoratedChannel; variants: readonly RankedVariant[] };

export function ChannelVersions({ channel, variants }: ChannelVersionsProps) {
  const { services, refresh } = useApp();
  const logger = useLogger();
  const { compact } = useScreenLayout();
  const toast = useToast();
  // The sources serve only to name where a version comes from. They don't depend on the channel,
  // hence the empty key list.
  const sources = useScreenData(({ library }) => library.sources(), [], { keepWhenLocked: true }).data;
  // The generic name "Source" stands in while the sources load, or when none has the variant's
  // source id.
  const sourceNameOf = ({ sourceId }: Variant) =>
    sources?.find(({ id }) => id === sourceId)?.name ?? 'Source';

  // A null variantId clears the imposed version. The confirmation is passed in ready-made, because
  // its text depends on which of the two actions was taken.
  const prefer = (variantId: string | null, confirmation: string) =>
    services.library.setPreferredVariant(channel.id, variantId).then(
      () => {
        // The toast and the refresh wait for the library to accept the choice. A rejection is
        // logged and leaves the list as it was.
        toast(confirmation);
        refresh();
      },
      (error: unknown) => logger.warn('version_not_chosen', { error }),
    );
  const choose = (variant: Variant) =>
    prefer(variant.id, `${channel.name} sera lue depuis ${sourceNameOf(variant)} · ${variantTitle(variant)}`);

  // This is false when no variant is overridden, and React draws nothing for false. The same
  // element goes into the header on a wide screen and below the rows on a compact one, never both.
  const reset = variants.some(({ overridden }) => overridden) && (
    <Button
      variant="text"
      icon="refresh"
      label="Revenir au choix automatique"
      style={compact && styles.reset}
      onPress={() => prefer(null, 'Choix automatique rétabli')}
    />
  );

  // A narrow header has one line to spare, too little for the sentence or the link.
  return (
    <SheetSection title="Versions" why={compact ? undefined : HOW_VERSIONS_PLAY} more={!compact && reset}>
      {compact && (
        <T variant="smallMeta" muted style={styles.why}>
          {HOW_VERSIONS_PLAY}
        </T>
      )}
      <Rows>
        {variants.map((ranked, index) => (
          <VariantRow
            key={ranked.variant.id}
            ranked={ranked}
            index={index}
            sourceName={sourceNameOf(ranked.variant)}
            onUse={() => choose(ranked.variant)}
          />
        ))}
      </Rows>
      {compact && reset}
    </SheetSection>
  );
}

type VariantRowProps = { ranked: RankedVariant; index: number; sourceName: string; onUse: () => void };

/**
 * A row with a tag has no button, as it is already the viewer's choice or the recommended version.
 */
function VariantRow({ ranked: { variant, overridden }, index, sourceName, onUse }: VariantRowProps) {
  // An override comes before the rank, so a first row that is also imposed says "votre choix". For
  // other rows the value is false, which hides the tag and shows the button.
  const tag = overridden ? 'votre choix' : index === 0 && 'recommandée';
  return (
    <View testID="variant" style={styles.row}>
      <View style={styles.texts}>
        <View style={styles.titleLine}>
          <T variant="ui">{variantTitle(variant)}</T>
          {tag && (
            <T variant="smallMeta" color={colors.accent} style={styles.tag}>
              {tag}
            </T>
          )}
        </View>
        <T variant="smallMeta" muted numberOfLines={1}>{`${sourceName} · ${trackRecord(variant)}`}</T>
      </View>
      {!tag && <Button small variant="line" label="Utiliser cette version" onPress={() => onUse()} />}
    </View>
  );
}

/**
 * The negative margin pulls the sentence up towards the section title. Each row paints its own
 * surface because Rows lies behind it in the border colour.
 */
const styles = StyleSheet.create({
  why: { marginTop: -10, marginBottom: 2 },
  reset: { alignSelf: 'flex-start' },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    padding: 14,
    backgroundColor: colors.surface,
  },
  texts: { flexGrow: 1, flexShrink: 1, gap: 3 },
  titleLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s2 },
  tag: {
    overflow: 'hidden',
    paddingHorizontal: space.s2,
    paddingVertical: 2,
    borderRadius: radius.pill,
    fontSize: 11.5,
    fontWeight: '600',
    backgroundColor: colors.accentSoft,
  },
});
