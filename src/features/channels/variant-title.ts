import type { Variant } from '@/core/store';

type TitledVariant = Pick<Variant, 'quality' | 'audioVersion' | 'codec' | 'backup'>;

export function variantTitle({ quality, audioVersion, codec, backup }: TitledVariant): string {
  return (
    [quality, audioVersion, codec, backup && 'Secours'].filter(Boolean).join(' · ') || 'Version standard'
  );
}
