/*
 * Builds a variant's title from the parts it has, with a standard label when they give no text.
 */
import { dottedLine } from '@/core/base';
import type { Variant } from '@/core/store';

type TitledVariant = Pick<Variant, 'quality' | 'audioVersion' | 'codec' | 'backup'>;

export function variantTitle({ quality, audioVersion, codec, backup }: TitledVariant): string {
  return dottedLine(quality, audioVersion, codec, backup && 'Secours') || 'Version standard';
}
