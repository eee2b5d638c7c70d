/*
 * Holds the colours of the button variants in two tables, one for ordinary pages and one for the
 * stage. `buttonLook` returns the table's own entry, shared by its callers, so it must be read and
 * not changed.
 */
import { colors, line, semantic, stage } from '@/ui/tokens/colors';

export type ButtonVariant = 'primary' | 'light' | 'ghost' | 'line' | 'text' | 'danger';

/** `active` is the background while hovered or pressed. */
export type ButtonLook = { rest: string; active: string; ink: string; border?: string };

const LOOKS: Record<ButtonVariant, ButtonLook> = {
  primary: { rest: stage.control, active: stage.white, ink: stage.ink },
  light: { rest: colors.fg, active: colors.muted, ink: colors.bg },
  ghost: { rest: 'rgba(255, 255, 255, 0.12)', active: 'rgba(255, 255, 255, 0.2)', ink: colors.fg },
  line: {
    rest: 'transparent',
    active: 'rgba(255, 255, 255, 0.08)',
    ink: colors.fg,
    border: line.interactive,
  },
  text: { rest: 'transparent', active: 'transparent', ink: colors.fg },
  danger: { rest: 'transparent', active: '#F144451F', ink: semantic.live },
};

/**
 * The spread comes first, so a variant not named below looks the same on stage as on a page.
 */
const STAGE_LOOKS: Record<ButtonVariant, ButtonLook> = {
  ...LOOKS,
  light: { rest: stage.control, active: stage.playHover, ink: stage.ink },
  ghost: { rest: '#FFFFFF29', active: '#FFFFFF42', ink: stage.fg },
};

export function buttonLook(variant: ButtonVariant, onStage: boolean): ButtonLook {
  // The type is gone at run time, and a plain lookup would accept inherited names such as
  // `toString`. Checking `LOOKS` covers both tables, as they have the same keys.
  if (!Object.hasOwn(LOOKS, variant)) throw new Error(`Unknown variant ${String(variant)}`);
  return (onStage ? STAGE_LOOKS : LOOKS)[variant];
}
