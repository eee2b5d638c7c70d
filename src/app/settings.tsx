import { ComingPage } from '@/shell';

export default function SettingsRoute() {
  return (
    <ComingPage
      title="Réglages"
      icon="gear"
      text="Langues, lecture et contrôle parental se régleront sur cet écran."
    />
  );
}
