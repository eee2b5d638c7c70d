import { useEffect } from 'react';
import { systemClock, systemTimers, TimerSlot } from '@/core/base';
import { readDeviceSettings, regionOf, type SeasonMoment, seasonMoment } from '@/core/cloud';
import { useApp, useForeground, useStoredEventsSettings } from '@/state';
import { setAmbientTint } from '@/ui';
import { msUntilNextDay } from './next-day';
import { SeasonParticles } from './SeasonParticles';
import { publishSeasonMoment } from './season-store';

/** Mounted once: it tells every screen the season, tints the backdrop and lets a few glyphs fall. */
export function SeasonLayer() {
  useSeasonController();
  return <SeasonParticles />;
}

function useSeasonController(): void {
  const { seasonThemes: isOn, region: manual } = useApp().prefs;
  const settings = useStoredEventsSettings() ?? null;
  const isForeground = useForeground();

  useEffect(() => {
    if (!isOn) return show(null);
    const nextDay = new TimerSlot(systemTimers);
    const update = () => {
      const now = systemClock();
      const { locale, timeZone } = readDeviceSettings();
      show(seasonMoment(now, regionOf({ manual, settings, locale, timeZone })));
      // Timers stop in the background, so this catches up on the return to the foreground.
      if (isForeground) nextDay.arm(update, msUntilNextDay(now));
    };
    update();
    return () => nextDay.cancel();
  }, [isOn, manual, settings, isForeground]);

  useEffect(() => () => show(null), []);
}

function show(moment: SeasonMoment | null): void {
  publishSeasonMoment(moment);
  setAmbientTint(moment?.theme.palette.ambient ?? null);
}
