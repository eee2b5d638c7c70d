const VARIANT_SUFFIX = /@[\w-]+$/;

/** "TF1.fr@SD" is a variant of "TF1.fr". */
export function withoutVariantSuffix(guideId: string): string {
  return guideId.includes('@') ? guideId.replace(VARIANT_SUFFIX, '') : guideId;
}
