/*
 * Draws the player's secondary controls in the order they are given, as round icon buttons or,
 * where words say more than an icon, as text pills. The choice depends on the control's id, the
 * screen width and the sleep timer.
 */
import { IconButton, stage, useScreenLayout } from '@/ui';
import { type PlayerControl, rateText } from './control-list';
import { StagePill } from './StagePill';

type ControlRowProps = { controls: readonly PlayerControl[]; rate: number; isSleepTimerOn: boolean };

export function ControlRow({ controls, rate, isSleepTimerOn }: ControlRowProps) {
  const { compact } = useScreenLayout();

  return controls.map(({ id, icon, label, pressed, onPress }) => {
    // On a compact screen the guide falls through to the plain icon button below.
    if (id === 'guide' && !compact) {
      return (
        <StagePill
          key={id}
          text={pressed ? 'Masquer' : 'Avant · Maintenant · Ensuite'}
          accessibilityLabel={pressed ? label : 'Avant, maintenant, ensuite (I)'}
          aria-selected={pressed}
          onPress={onPress}
        />
      );
    }
    // The pill's text is the current speed, which an icon couldn't show.
    if (id === 'rate')
      return <StagePill key={id} text={rateText(rate)} accessibilityLabel={label} onPress={onPress} />;
    // With a timer running, the label carries its state, so it is written out. With none, the
    // moon-less fallback below shows the control's own icon.
    if (id === 'sleep' && isSleepTimerOn) {
      return (
        <StagePill
          key={id}
          icon={icon}
          text={label}
          accessibilityLabel={`${label}. Modifier la veille`}
          aria-expanded={pressed}
          onPress={onPress}
        />
      );
    }
    return (
      <IconButton key={id} kind="stage" icon={icon} label={label} pressedState={pressed} onPress={onPress} />
    );
  });
}

export function MoreButton({ open, onPress }: { open: boolean; onPress(): void }) {
  return (
    <IconButton
      kind="stage"
      icon="more"
      label="Plus d’options"
      aria-expanded={open}
      style={open && { backgroundColor: stage.buttonHover }}
      onPress={onPress}
    />
  );
}
