/*
 * Lists a channel's variants in the order received, with the current one checked and a footer link
 * to the details. A press passes the variant's id to onPick, and the check moves once
 * currentVariantId changes.
 */
import type { RankedVariant } from '@/core/library';
import { variantTitle } from '@/features/channels';
import { PopoverFrame } from './PopoverFrame';
import { PopoverLine } from './PopoverLine';

type SourcePopoverProps = {
  channelName: string;
  variants: readonly RankedVariant[];
  currentVariantId: string | null;
  onPick(variantId: string): void;
  onDetails(): void;
};

export function SourcePopover({
  channelName,
  variants,
  currentVariantId,
  onPick,
  onDetails,
}: SourcePopoverProps) {
  const title = `Source · ${channelName}`;
  return (
    <PopoverFrame
      label={title}
      header={title}
      footer={<PopoverLine role="link" title="Versions et stabilité ›" onPress={onDetails} />}
    >
      {variants.map((ranked, rank) => (
        <PopoverLine
          key={ranked.variant.id}
          title={variantTitle(ranked.variant)}
          detail={versionDetail(ranked, rank)}
          isSelected={ranked.variant.id === currentVariantId}
          onPress={() => onPick(ranked.variant.id)}
        />
      ))}
    </PopoverFrame>
  );
}

/**
 * The rank is the index in the list, so the first variant is the recommended one. The override is
 * tested first: an overridden variant at rank 0 reads "votre choix", not "recommandée".
 */
function versionDetail({ variant: { rawName }, overridden }: RankedVariant, rank: number): string {
  if (overridden) return `${rawName} · votre choix`;
  return rank === 0 ? `${rawName} · recommandée` : rawName;
}
