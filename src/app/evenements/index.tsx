import { ComingPage } from '@/shell';

export default function EvenementsRoute() {
  return (
    <ComingPage
      title="Événements"
      icon="compass"
      text="Les sorties autour de chez vous seront proposées sur cet écran."
      parent="/"
    />
  );
}
