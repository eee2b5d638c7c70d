import type { GlassBlurProps } from './GlassBlur';
import { frosted } from './paint';

const FILL = {
  position: 'absolute',
  inset: 0,
  zIndex: -1,
  borderRadius: 'inherit',
  pointerEvents: 'none',
} as const;

// Without a graphics card a wide blur thins out towards the panel's edges, and sharp text shows through
// there. A narrow one lies under it for that.
export function GlassBlur({ look }: GlassBlurProps) {
  return (
    <>
      <div style={{ ...FILL, backdropFilter: 'blur(6px)' }} />
      <div style={{ ...FILL, ...frosted(look) }} />
    </>
  );
}
