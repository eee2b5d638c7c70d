import { ComingPage } from '@/shell';

export default function OuvrirRoute() {
  return (
    <ComingPage
      title="Ouvrir"
      icon="play"
      text="Les raccourcis lanceront une chaîne ou votre dernière lecture depuis cet écran."
      parent="/"
    />
  );
}
