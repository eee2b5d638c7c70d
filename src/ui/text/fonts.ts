/*
 * Names generic faces, for builds that don't pick the `.web` variant.
 */
import type { Fonts } from './fonts.types';

export const fonts: Fonts = { display: 'serif', body: undefined, mono: 'monospace' };
