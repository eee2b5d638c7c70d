/*
 * Renders the platform's cast button, or nothing where there is none.
 */
import type { TvOutput } from '@/platform';
import { stage } from '@/ui';

export function TvButtons({ tv: { CastButton } }: { tv: TvOutput }) {
  return CastButton && <CastButton tint={stage.fg} accessibilityLabel="Diffuser sur Chromecast" />;
}
