/*
 * Lays out the settings page as a fixed column of sections. The sections receive no props from the
 * page, so they can be moved without rewiring their neighbours. Two groups are built here: links
 * to the personal pages at the top, and the support group, which can unfold the diagnostic panel,
 * near the end.
 */
import { router } from 'expo-router';
import { ReadingPage } from '@/features/page';
import { ShortcutsSettings } from '@/features/shortcuts';
import { BackupSettings, SyncSettings } from '@/features/sync';
import { useUnfolded } from '@/state';
import { ActionRow, List, SettingsGroup } from '@/ui';
import { Diagnostic } from './about/Diagnostic';
import { VersionEgg } from './about/VersionEgg';
import { AdultSettings } from './adult/AdultSettings';
import { AiSettings } from './ai/AiSettings';
import { ComfortSettings } from './sections/ComfortSettings';
import { DownloadSettings } from './sections/DownloadSettings';
import { EventsSettings } from './sections/EventsSettings';
import { LanguageSettings } from './sections/LanguageSettings';
import { NewsSettings } from './sections/NewsSettings';
import { NotificationSettings } from './sections/NotificationSettings';
import { RegionSettings } from './sections/RegionSettings';
import { SportsSettings } from './sections/SportsSettings';
import { VerticalSettings } from './sections/VerticalSettings';

/**
 * The order here is the order on screen. VersionEgg stays last, as its negative top margin draws
 * it up towards the group before it.
 */
export function Settings() {
  return (
    <ReadingPage title="Réglages" sub="Ce que vous choisissez ici décide de ce qu’Ivro garde pour vous.">
      <PersonalPages />
      <LanguageSettings />
      <AdultSettings />
      <SportsSettings />
      <RegionSettings />
      <NewsSettings />
      <VerticalSettings />
      <EventsSettings />
      <NotificationSettings />
      <DownloadSettings />
      <ShortcutsSettings />
      <SyncSettings />
      <BackupSettings />
      <AiSettings />
      <ComfortSettings />
      <Support />
      <VersionEgg />
    </ReadingPage>
  );
}

/**
 * These rows hold no settings. They lead to routes of their own, so the paths must match existing
 * screens.
 */
function PersonalPages() {
  return (
    <SettingsGroup>
      <List>
        <ActionRow
          icon="heart"
          title="Mes envies"
          hint="Vos clubs, vos émissions, vos genres : Ivro les cherche et vous alerte."
          onPress={() => router.navigate('/envies')}
        />
        <ActionRow
          icon="star"
          title="Mes badges"
          hint="Noctambule, Cinéphile, Chasseur de pubs… vos petites victoires."
          onPress={() => router.navigate('/badges')}
        />
      </List>
    </SettingsGroup>
  );
}

/**
 * The first row leaves for the sources page, while the second unfolds in place. One flag drives
 * both the footer and the row's `expanded` state, so the two agree. The Diagnostic element is
 * created only while the flag is set, which spares a closed page its library reads and its
 * question to the playback engine.
 */
function Support() {
  const [isOpen, setOpen] = useUnfolded();
  return (
    <SettingsGroup>
      <List footer={isOpen && <Diagnostic />}>
        <ActionRow icon="src" title="Sources et guide TV" onPress={() => router.navigate('/sources')} />
        <ActionRow icon="info" title="Diagnostic" expanded={isOpen} onPress={() => setOpen(!isOpen)} />
      </List>
    </SettingsGroup>
  );
}
